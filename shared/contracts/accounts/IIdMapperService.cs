namespace Corvane.Contracts;

/// <summary>Maps sign-in tokens to player profiles.</summary>
public interface IIdMapperService : IIdProfile, IIdToken, IIdAccount, IIdPassport, IIdAdmin;

public interface IIdProfile
{
    Task<CreateProfileResponse> CreateProfile(CreateProfileRequest request, CancellationToken cancellation = default);
    Task<UpdateProfileResponse> UpdateProfile(UpdateProfileRequest request, CancellationToken cancellation = default);

    Task<GetProfileByProfileIdResponse> GetProfileByProfileId(
        GetProfileByProfileIdRequest request, CancellationToken cancellation = default);

    /// <summary>Returns every profile that the token can open.</summary>
    Task<GetProfileByTokenResponse[]> GetProfileByToken(GetProfileByTokenRequest request, CancellationToken cancellation = default);

    Task<GetProfileByProfileIdResponse[]> GetProfilesByProfileId(
        GetProfilesByProfileIdsRequest request, CancellationToken cancellation = default);

    Task<GetProfileByTokenResponse[]> GetProfilesByToken(GetProfilesByTokensRequest request, CancellationToken cancellation = default);

    Task<GetProfileByTokenResponse[]> GetProfilesByToken(
        GetProfilesByTokensNodeRequest request, CancellationToken cancellation = default);
}

public interface IIdToken
{
    Task<CreateTokenResponse> CreateToken(CreateTokenRequest request, CancellationToken cancellation = default);
    Task<GetTokenResponse> GetTokenById(GetTokenByIdRequest request, CancellationToken cancellation = default);
    Task<GetTokenResponse> GetToken(GetTokenRequest request, CancellationToken cancellation = default);
    Task<UpdateTokenResponse> UpdateToken(UpdateTokenRequest request, CancellationToken cancellation = default);
    Task<DeleteTokenResponse> DeleteToken(DeleteTokenRequest request, CancellationToken cancellation = default);
    Task<ProfileLinkResponse> ProfileLink(ProfileLinkRequest request, CancellationToken cancellation = default);
    Task<ProfileUnlinkResponse> ProfileUnlink(ProfileUnlinkRequest request, CancellationToken cancellation = default);
    Task<GetTokenResponse[]> GetTokensByIds(GetTokensByIdsRequest request, CancellationToken cancellation = default);
    Task<GetTokenResponse[]> GetTokens(GetTokensRequest request, CancellationToken cancellation = default);
    Task<GetTokenResponse[]> GetTokens(GetTokensNodeRequest request, CancellationToken cancellation = default);
}

public interface IIdAccount
{
    Task<GetAccountResponse> GetAccount(GetAccountRequest request, CancellationToken cancellation = default);
    Task<CreateAccountResponse> CreateAccount(CreateAccountRequest request, CancellationToken cancellation = default);
    Task<UpdateAccountResponse> UpdateAccount(UpdateAccountRequest request, CancellationToken cancellation = default);
    Task<DeleteAccountResponse> DeleteAccount(DeleteAccountRequest request, CancellationToken cancellation = default);
}

public interface IIdPassport
{
    Task<CreatePassportResponse> CreatePassport(CreatePassportRequest request, CancellationToken cancellation = default);
    Task<GetPassportResponse> GetPassport(GetPassportRequest request, CancellationToken cancellation = default);
    Task<UpdatePassportResponse> UpdatePassport(UpdatePassportRequest request, CancellationToken cancellation = default);
    Task<DeletePassportResponse> DeletePassport(DeletePassportRequest request, CancellationToken cancellation = default);
}

public interface IIdAdmin
{
    Task<ProfileInfoHistoryResponse[]> ProfileInfoHistory(
        ProfileInfoHistoryRequest request, CancellationToken cancellation = default);

    Task<ProfileInfoHistoryResponse[]> GetHistoryByTokenId(
        GetHistoryByTokenIdWebRequest request, CancellationToken cancellation = default);

    Task<ProfileInfoHistoryResponse[]> GetHistoryByToken(
        GetHistoryByTokenWebRequest request, CancellationToken cancellation = default);
}
