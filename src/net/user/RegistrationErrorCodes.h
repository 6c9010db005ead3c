#pragma once
#include "net/user/UserServiceApiBase.h"

// What each registration service means by the code of a refusal.

namespace UserService {

inline constexpr ErrorCode kStandaloneCodes[] = {
    Maps<InternalError>("-1"),
    Maps<InvalidTokenError>("-186001"),
    Maps<UserStatusInactiveError>("-186002"),
    Maps<UserCredentialDoesNotExist>("-186003"),
    Maps<CouldNotGenerateDeviceIdError>("-186005"),
    Maps<CredentialBelongsDifferentUserError>("-186006"),
    Maps<UnknownCredentialDomain>("-186007"),
    Maps<InvalidClientInputError>("-186008"),
    Maps<LoginTokenGeneratingError>("-186009"),
    Maps<LinkingDeletedCredentialError>("-186010"),
    Maps<CredentialAlreadyLinkedError>("-186011"),
};

inline constexpr ErrorCode kInstallationCodes[] = {
    Maps<InvalidClientInputError>("invalid_request"),
    Maps<InternalError>("unhandled_error"),
    Maps<InstallationTokenGeneratingError>("id_generation_failed"),
    Maps<UserDoesNotExistError>("user_does_not_exist"),
    Maps<MergeUserIsDisabledError>("merge_disabled"),
    Maps<MissingRequiredClaimsInstallationTokenError>("missing_installation_token_claims"),
    Maps<MergeDeletedCredentialError>("merge_deleted_credential"),
    Maps<MergeLimitReachedError>("connect_limit_reached"),
    Maps<UserBlockedError>("user_blocked"),
    Maps<InvalidTokenError>("invalid_installation_token"),
};

inline constexpr ErrorCode kFacebookCodes[] = {
    Maps<FailedToParseTokenError>("10100"),
    Maps<TokenExpiredError>("10101"),
    Maps<UserBlockedError>("10102"),
    Maps<FacebookApiError>("10103"),
    Maps<ConnectedWithDifferentFacebookAccountError>("10104"),
    Maps<UserDataInconsistencyError>("10105"),
    Maps<UserDoesNotExistError>("10106"),
    Maps<UserReachedConnectLimitError>("10107"),
    Maps<InvalidTokenError>("10108"),
    Maps<ApplicationNotFoundError>("10109"),
    Maps<LinkingDeletedCredentialError>("10110"),
    Maps<ConnectToItselfError>("10111"),
    Maps<MergeDeletedCredentialError>("10112"),
    Maps<MergeUserIsDisabledError>("10113"),
    Maps<RetryableFacebookError>("20100"),
    Maps<FacebookInvalidAuthenticationError>("20101"),
    Maps<MissingFacebookPermissionError>("20102"),
    Maps<CredentialAlreadyLinkedError>("20103"),
};

inline constexpr ErrorCode kGoogleCodes[] = {
    Maps<InvalidRequestParametersError>("10100"),
    Maps<TokenExpiredError>("10101"),
    Maps<UserBlockedError>("10102"),
    Maps<UserDoesNotExistError>("10106"),
    Maps<MergeLimitReachedError>("10107"),
    Maps<LinkingDeletedCredentialError>("10108"),
    Maps<ConnectToItselfError>("10109"),
    Maps<MergeDeletedCredentialError>("10110"),
    Maps<MergeUserIsDisabledError>("10111"),
    Maps<ConnectedWithDifferentGoogleAccountError>("10200"),
    Maps<InternalError>("10999"),
    Maps<InvalidTokenError>("20100"),
    Maps<TokenUntrustedClientError>("20101"),
    Maps<TokenDoesNotContainRequiredClaimsError>("20102"),
    Maps<UnknownApplicationError>("20103"),
};

inline constexpr ErrorCode kAppleCodes[] = {
    Maps<GenericClientBadRequestError>("10100"),
    Maps<TokenExpiredError>("10101"),
    Maps<UserBlockedError>("10102"),
    Maps<UserDoesNotExistError>("10106"),
    Maps<UserReachedConnectLimitError>("10107"),
    Maps<LinkingDeletedCredentialError>("10108"),
    Maps<ConnectToItselfError>("10109"),
    Maps<MergeDeletedCredentialError>("10110"),
    Maps<MergeUserIsDisabledError>("10111"),
    Maps<MultiMergeError>("10200"),
    Maps<InternalError>("10999"),
    Maps<TokenMalformedError>("20100"),
    Maps<TokenUntrustedClientError>("20101"),
    Maps<TokenDoesNotContainRequiredClaimsError>("20102"),
    Maps<UnknownApplicationError>("20103"),
};

inline constexpr ErrorCode kOneConnectCodes[] = {
    Maps<InvalidClientInputError>("10100"),  Maps<InvalidTokenError>("10101"),
    Maps<UserBlockedError>("10102"),         Maps<UserDoesNotExistError>("10106"),
    Maps<MergeLimitReachedError>("10107"),   Maps<LinkingDeletedCredentialError>("10108"),
    Maps<ConnectToItselfError>("10109"),     Maps<MergeDeletedCredentialError>("10110"),
    Maps<MergeUserIsDisabledError>("10111"), Maps<UnknownApplicationError>("10112"),
    Maps<MultiMergeError>("10200"),          Maps<InternalError>("10999"),
};

inline constexpr ErrorCode kExternalCodes[] = {
    Maps<InternalError>("-1"),
    Maps<UserDoesNotExistError>("-315001"),
    Maps<MergeLimitReachedError>("-315002"),
    Maps<UserStatusInactiveError>("-315003"),
    Maps<MergeDeletedCredentialError>("-315004"),
    Maps<CredentialAlreadyLinkedError>("-315005"),
    Maps<LinkingDeletedCredentialError>("-315006"),
    Maps<ConnectToItselfError>("-315007"),
    Maps<UserSessionDoesNotExist>("-315008"),
    Maps<MergeUserIsDisabledError>("-315009"),
    Maps<MergeServiceError>("-315010"),
    Maps<RegistrationServiceError>("-315011"),
    Maps<LoginTokenGeneratingError>("-315012"),
    Maps<InstallationTokenGeneratingError>("-315013"),
    Maps<InvalidTokenError>("-315014"),
};

}  // namespace UserService
