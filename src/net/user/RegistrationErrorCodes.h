#pragma once
#include "net/user/UserServiceApiBase.h"

// What each registration service means by the code of a refusal.

namespace UserService {

inline constexpr ErrorCode kStandaloneCodes[] = {
    Maps<InternalErrorException>("-1"),
    Maps<InvalidTokenException>("-186001"),
    Maps<UserStatusInactiveException>("-186002"),
    Maps<UserCredentialDoesNotExist>("-186003"),
    Maps<CouldNotGenerateDeviceIdException>("-186005"),
    Maps<CredentialBelongsDifferentUserException>("-186006"),
    Maps<UnknownCredentialDomain>("-186007"),
    Maps<InvalidClientInputException>("-186008"),
    Maps<LoginTokenGeneratingException>("-186009"),
    Maps<LinkingDeletedCredentialException>("-186010"),
    Maps<CredentialAlreadyLinkedException>("-186011"),
};

inline constexpr ErrorCode kInstallationCodes[] = {
    Maps<InvalidClientInputException>("invalid_request"),
    Maps<InternalErrorException>("unhandled_error"),
    Maps<InstallationTokenGeneratingException>("id_generation_failed"),
    Maps<UserDoesNotExistException>("user_does_not_exist"),
    Maps<MergeUserIsDisabledException>("merge_disabled"),
    Maps<MissingRequiredClaimsInstallationTokenException>("missing_installation_token_claims"),
    Maps<MergeDeletedCredentialException>("merge_deleted_credential"),
    Maps<MergeLimitReachedException>("connect_limit_reached"),
    Maps<UserBlockedException>("user_blocked"),
    Maps<InvalidTokenException>("invalid_installation_token"),
};

inline constexpr ErrorCode kFacebookCodes[] = {
    Maps<FailedToParseTokenException>("10100"),
    Maps<TokenExpiredException>("10101"),
    Maps<UserBlockedException>("10102"),
    Maps<FacebookApiErrorException>("10103"),
    Maps<ConnectedWithDifferentFacebookAccountException>("10104"),
    Maps<UserDataInconsistencyException>("10105"),
    Maps<UserDoesNotExistException>("10106"),
    Maps<UserReachedConnectLimitException>("10107"),
    Maps<InvalidTokenException>("10108"),
    Maps<ApplicationNotFoundException>("10109"),
    Maps<LinkingDeletedCredentialException>("10110"),
    Maps<ConnectToItselfException>("10111"),
    Maps<MergeDeletedCredentialException>("10112"),
    Maps<MergeUserIsDisabledException>("10113"),
    Maps<RetryableFacebookErrorException>("20100"),
    Maps<FacebookInvalidAuthenticationException>("20101"),
    Maps<MissingFacebookPermissionException>("20102"),
    Maps<CredentialAlreadyLinkedException>("20103"),
};

inline constexpr ErrorCode kGoogleCodes[] = {
    Maps<InvalidRequestParametersException>("10100"),
    Maps<TokenExpiredException>("10101"),
    Maps<UserBlockedException>("10102"),
    Maps<UserDoesNotExistException>("10106"),
    Maps<MergeLimitReachedException>("10107"),
    Maps<LinkingDeletedCredentialException>("10108"),
    Maps<ConnectToItselfException>("10109"),
    Maps<MergeDeletedCredentialException>("10110"),
    Maps<MergeUserIsDisabledException>("10111"),
    Maps<ConnectedWithDifferentGoogleAccountException>("10200"),
    Maps<InternalErrorException>("10999"),
    Maps<InvalidTokenException>("20100"),
    Maps<TokenUntrustedClientException>("20101"),
    Maps<TokenDoesNotContainRequiredClaimsException>("20102"),
    Maps<UnknownApplicationException>("20103"),
};

inline constexpr ErrorCode kAppleCodes[] = {
    Maps<GenericClientBadRequestException>("10100"),
    Maps<TokenExpiredException>("10101"),
    Maps<UserBlockedException>("10102"),
    Maps<UserDoesNotExistException>("10106"),
    Maps<UserReachedConnectLimitException>("10107"),
    Maps<LinkingDeletedCredentialException>("10108"),
    Maps<ConnectToItselfException>("10109"),
    Maps<MergeDeletedCredentialException>("10110"),
    Maps<MergeUserIsDisabledException>("10111"),
    Maps<MultiMergeException>("10200"),
    Maps<InternalErrorException>("10999"),
    Maps<TokenMalformedException>("20100"),
    Maps<TokenUntrustedClientException>("20101"),
    Maps<TokenDoesNotContainRequiredClaimsException>("20102"),
    Maps<UnknownApplicationException>("20103"),
};

inline constexpr ErrorCode kOneConnectCodes[] = {
    Maps<InvalidClientInputException>("10100"),  Maps<InvalidTokenException>("10101"),
    Maps<UserBlockedException>("10102"),         Maps<UserDoesNotExistException>("10106"),
    Maps<MergeLimitReachedException>("10107"),   Maps<LinkingDeletedCredentialException>("10108"),
    Maps<ConnectToItselfException>("10109"),     Maps<MergeDeletedCredentialException>("10110"),
    Maps<MergeUserIsDisabledException>("10111"), Maps<UnknownApplicationException>("10112"),
    Maps<MultiMergeException>("10200"),          Maps<InternalErrorException>("10999"),
};

inline constexpr ErrorCode kExternalCodes[] = {
    Maps<InternalErrorException>("-1"),
    Maps<UserDoesNotExistException>("-315001"),
    Maps<MergeLimitReachedException>("-315002"),
    Maps<UserStatusInactiveException>("-315003"),
    Maps<MergeDeletedCredentialException>("-315004"),
    Maps<CredentialAlreadyLinkedException>("-315005"),
    Maps<LinkingDeletedCredentialException>("-315006"),
    Maps<ConnectToItselfException>("-315007"),
    Maps<UserSessionDoesNotExist>("-315008"),
    Maps<MergeUserIsDisabledException>("-315009"),
    Maps<MergeServiceException>("-315010"),
    Maps<RegistrationServiceException>("-315011"),
    Maps<LoginTokenGeneratingException>("-315012"),
    Maps<InstallationTokenGeneratingException>("-315013"),
    Maps<InvalidTokenException>("-315014"),
};

}  // namespace UserService
