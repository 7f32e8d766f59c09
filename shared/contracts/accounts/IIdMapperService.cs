namespace Corvane.Contracts;

/// <summary>Maps sign-in tokens to player profiles.</summary>
/// <remarks>
/// A token is what a player signs in with, such as the id of a device or of an account in a social network. A token can open several profiles,
/// and several tokens can open the same one. The game itself needs only <see cref="IIdProfile"/> and the links between tokens and profiles.
/// </remarks>
public interface IIdMapperService : IIdProfile, IIdToken, IIdAccount, IIdPassport, IIdAdmin;

/// <summary>Manages the profiles and finds them, by id or by token.</summary>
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

    /// <summary>Returns every profile that any of the tokens can open.</summary>
    Task<GetProfileByTokenResponse[]> GetProfilesByToken(GetProfilesByTokensRequest request, CancellationToken cancellation = default);

    /// <summary>Like the other overload, but the request contains the types of the tokens as text.</summary>
    Task<GetProfileByTokenResponse[]> GetProfilesByToken(
        GetProfilesByTokensNodeRequest request, CancellationToken cancellation = default);
}

/// <summary>Manages tokens, and the links that allow them to open profiles.</summary>
public interface IIdToken
{
    Task<CreateTokenResponse> CreateToken(CreateTokenRequest request, CancellationToken cancellation = default);
    Task<GetTokenResponse> GetTokenById(GetTokenByIdRequest request, CancellationToken cancellation = default);
    Task<GetTokenResponse> GetToken(GetTokenRequest request, CancellationToken cancellation = default);
    Task<UpdateTokenResponse> UpdateToken(UpdateTokenRequest request, CancellationToken cancellation = default);
    Task<DeleteTokenResponse> DeleteToken(DeleteTokenRequest request, CancellationToken cancellation = default);

    /// <summary>Links tokens to a profile, so that they can open it.</summary>
    Task<ProfileLinkResponse> ProfileLink(ProfileLinkRequest request, CancellationToken cancellation = default);

    /// <summary>Removes links between tokens and a profile.</summary>
    Task<ProfileUnlinkResponse> ProfileUnlink(ProfileUnlinkRequest request, CancellationToken cancellation = default);

    Task<GetTokenResponse[]> GetTokensByIds(GetTokensByIdsRequest request, CancellationToken cancellation = default);
    Task<GetTokenResponse[]> GetTokens(GetTokensRequest request, CancellationToken cancellation = default);

    /// <summary>Like the other overload, but the request contains the types of the tokens as text.</summary>
    Task<GetTokenResponse[]> GetTokens(GetTokensNodeRequest request, CancellationToken cancellation = default);
}

/// <summary>Manages accounts with a login name and a password.</summary>
public interface IIdAccount
{
    Task<GetAccountResponse> GetAccount(GetAccountRequest request, CancellationToken cancellation = default);
    Task<CreateAccountResponse> CreateAccount(CreateAccountRequest request, CancellationToken cancellation = default);
    Task<UpdateAccountResponse> UpdateAccount(UpdateAccountRequest request, CancellationToken cancellation = default);
    Task<DeleteAccountResponse> DeleteAccount(DeleteAccountRequest request, CancellationToken cancellation = default);
}

/// <summary>Manages the names and numbers of identity documents, which some countries demand from players.</summary>
public interface IIdPassport
{
    Task<CreatePassportResponse> CreatePassport(CreatePassportRequest request, CancellationToken cancellation = default);
    Task<GetPassportResponse> GetPassport(GetPassportRequest request, CancellationToken cancellation = default);
    Task<UpdatePassportResponse> UpdatePassport(UpdatePassportRequest request, CancellationToken cancellation = default);
    Task<DeletePassportResponse> DeletePassport(DeletePassportRequest request, CancellationToken cancellation = default);
}

/// <summary>Shows the support team when tokens were linked to profiles and unlinked from them.</summary>
public interface IIdAdmin
{
    /// <summary>Returns the history of a profile.</summary>
    Task<ProfileInfoHistoryResponse[]> ProfileInfoHistory(
        ProfileInfoHistoryRequest request, CancellationToken cancellation = default);

    /// <summary>Returns the history of a token, which is selected by its id.</summary>
    Task<ProfileInfoHistoryResponse[]> GetHistoryByTokenId(
        GetHistoryByTokenIdWebRequest request, CancellationToken cancellation = default);

    /// <summary>Returns the history of a token, which is selected by its text and type.</summary>
    Task<ProfileInfoHistoryResponse[]> GetHistoryByToken(
        GetHistoryByTokenWebRequest request, CancellationToken cancellation = default);
}
