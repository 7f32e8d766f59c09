using System.Globalization;
using Corvane.Contracts;
using Token = Corvane.LocalIdMapper.Token;

namespace Corvane;

/// <summary>The accounts service of a game without a backend.</summary>
public sealed class IdMapperStub(string profilesFolder) : IIdMapperService
{
    const string Description = "Stub account";

    /// <summary>The stored accounts. They are read at the first use, because the server must lock the folder first.</summary>
    LocalIdMapper Mapper => field ??= LocalIdMapper.OpenOrCreate(profilesFolder);

    /// <summary>Links a device without a profile to the profile that was saved last.</summary>
    /// <remarks>This happens when the device's settings are lost, because the device then gets a new id.</remarks>
    public void LinkToLatestProfile(string device)
    {
        var token = new Token { token = device, type = AuthPlatform.Device };
        if (Mapper.profiles.Count == 0 || Mapper.profiles.Exists(profile => profile.tokens.Contains(token)))
            return;
        var last = Mapper.profiles.MaxBy(profile => new ProfileFile(profilesFolder, profile.profileId).LastSave)!;
        Logger.Current.LogWarning("No profile is linked to this device, so it gets the one that was saved last");
        Mapper.SetTokens(last, [.. last.tokens, token]);
    }

    /// <summary>Returns the ids of the profiles that a device can open.</summary>
    public IReadOnlyCollection<string> GetProfileIds(string device)
    {
        var token = new Token { token = device, type = AuthPlatform.Device };
        return [.. Mapper.profiles.Where(profile => profile.tokens.Contains(token)).Select(profile => profile.profileId)];
    }

    public Task<CreateProfileResponse> CreateProfile(CreateProfileRequest request, CancellationToken cancellation = default)
    {
        CheckTokens(request.Tokens);
        var profile = Mapper.CreateProfile(request.ProfileId!, ToTokens(request.Tokens));
        return Task.FromResult(new CreateProfileResponse
        {
            ProfileId = profile.profileId,
            Description = Description,
            InnerId = profile.innerId,
            Tokens = request.Tokens,
        });
    }

    public Task<GetProfileByTokenResponse[]> GetProfileByToken(GetProfileByTokenRequest request, CancellationToken cancellation = default) =>
        Task.FromResult(FindByToken(request));

    public Task<GetProfileByTokenResponse[]> GetProfilesByToken(GetProfilesByTokensRequest request, CancellationToken cancellation = default) =>
        Task.FromResult<GetProfileByTokenResponse[]>([.. request.Tokens!.SelectMany(FindByToken)]);

    public Task<GetProfileByProfileIdResponse> GetProfileByProfileId(
        GetProfileByProfileIdRequest request, CancellationToken cancellation = default) => Task.FromResult(FindById(request));

    public Task<GetProfileByProfileIdResponse[]> GetProfilesByProfileId(
        GetProfilesByProfileIdsRequest request, CancellationToken cancellation = default) =>
        Task.FromResult<GetProfileByProfileIdResponse[]>([.. request.Ids!.Select(FindById)]);

    /// <summary>Links tokens, such as device ids, to a profile. A token that is already linked gets a second link, which must be removed separately.</summary>
    public Task<ProfileLinkResponse> ProfileLink(ProfileLinkRequest request, CancellationToken cancellation = default)
    {
        var profile = Find(request.ProfileId, request.InnerId)
            ?? throw new InvalidOperationException($"No profile {request.ProfileId} to link");
        CheckTokens(request.Tokens);
        Mapper.SetTokens(profile, [.. profile.tokens, .. ToTokens(request.Tokens)]);
        return Task.FromResult(new ProfileLinkResponse { ProfileId = profile.profileId, InnerId = profile.innerId, Tokens = request.Tokens });
    }

    /// <summary>Unlinks tokens from a profile. If a token is linked to the profile several times, removes only one of these links.</summary>
    public Task<ProfileUnlinkResponse> ProfileUnlink(ProfileUnlinkRequest request, CancellationToken cancellation = default)
    {
        var profile = Find(request.ProfileId, request.InnerId)
            ?? throw new InvalidOperationException($"No profile {request.ProfileId} to unlink");
        List<Token> left = [.. profile.tokens];
        foreach (var token in ToTokens(request.Tokens))
            left.Remove(token);
        Mapper.SetTokens(profile, left);
        return Task.FromResult(new ProfileUnlinkResponse { ProfileId = profile.profileId, InnerId = profile.innerId, Tokens = request.Tokens });
    }

    /// <summary>
    /// Throws if a token belongs to a social network. The ids of such accounts are public, so anyone could open another
    /// player's profile with them.
    /// </summary>
    static void CheckTokens(List<TokenInfo>? tokens)
    {
        foreach (var token in tokens ?? [])
            if (token.Type != AuthPlatform.Device && !DeviceAccount.Is(token))
                throw new SharedLogicException(ErrorType.NotAuthenticated,
                    $"The owner of the {token.Type} account {Secrets.Mask(token.Token)} can't be verified");
    }

    /// <summary>Returns the profiles that a token can open. If there are none, returns one result without a profile.</summary>
    GetProfileByTokenResponse[] FindByToken(GetProfileByTokenRequest request)
    {
        var token = new Token { token = request.Token!, type = request.Type };
        var found = Mapper.profiles.Where(profile => profile.tokens.Contains(token)).Select(profile => new GetProfileByTokenResponse
        {
            Description = Description,
            ProfileId = profile.profileId,
            InnerId = profile.innerId,
            Token = request.Token,
            Type = request.Type,
            Tokens = ToInfos(profile.tokens),
        });
        return [.. found.DefaultIfEmpty(new() { Token = request.Token, Type = request.Type })];
    }

    GetProfileByProfileIdResponse FindById(GetProfileByProfileIdRequest request) =>
        Find(request.ProfileId, request.InnerId) is { } profile
            ? new() { ProfileId = profile.profileId, InnerId = profile.innerId, Tokens = ToInfos(profile.tokens) }
            : new();

    LocalIdMapper.Profile? Find(string? id, bool isInnerId)
    {
        if (!isInnerId)
            return Mapper.profiles.Find(profile => profile.profileId == id);
        long innerId = long.Parse(id!, CultureInfo.InvariantCulture);
        return Mapper.profiles.Find(profile => profile.innerId == innerId);
    }

    static IEnumerable<Token> ToTokens(List<TokenInfo>? tokens) =>
        (tokens ?? []).Select(token => new Token { token = token.Token!, type = token.Type });

    static List<TokenInfo> ToInfos(List<Token> tokens) =>
        tokens.ConvertAll(token => new TokenInfo { Token = token.token, Type = token.type });

    // The game never calls the following methods.
    Task<GetProfileByTokenResponse[]> IIdProfile.GetProfilesByToken(GetProfilesByTokensNodeRequest request, CancellationToken cancellation) =>
        throw new NotImplementedException();
    Task<UpdateProfileResponse> IIdProfile.UpdateProfile(UpdateProfileRequest request, CancellationToken cancellation) => throw new NotImplementedException();
    Task<CreateTokenResponse> IIdToken.CreateToken(CreateTokenRequest request, CancellationToken cancellation) => throw new NotImplementedException();
    Task<GetTokenResponse> IIdToken.GetTokenById(GetTokenByIdRequest request, CancellationToken cancellation) => throw new NotImplementedException();
    Task<GetTokenResponse> IIdToken.GetToken(GetTokenRequest request, CancellationToken cancellation) => throw new NotImplementedException();
    Task<UpdateTokenResponse> IIdToken.UpdateToken(UpdateTokenRequest request, CancellationToken cancellation) => throw new NotImplementedException();
    Task<DeleteTokenResponse> IIdToken.DeleteToken(DeleteTokenRequest request, CancellationToken cancellation) => throw new NotImplementedException();
    Task<GetTokenResponse[]> IIdToken.GetTokensByIds(GetTokensByIdsRequest request, CancellationToken cancellation) => throw new NotImplementedException();
    Task<GetTokenResponse[]> IIdToken.GetTokens(GetTokensRequest request, CancellationToken cancellation) => throw new NotImplementedException();
    Task<GetTokenResponse[]> IIdToken.GetTokens(GetTokensNodeRequest request, CancellationToken cancellation) => throw new NotImplementedException();
    Task<GetAccountResponse> IIdAccount.GetAccount(GetAccountRequest request, CancellationToken cancellation) => throw new NotImplementedException();
    Task<CreateAccountResponse> IIdAccount.CreateAccount(CreateAccountRequest request, CancellationToken cancellation) => throw new NotImplementedException();
    Task<UpdateAccountResponse> IIdAccount.UpdateAccount(UpdateAccountRequest request, CancellationToken cancellation) => throw new NotImplementedException();
    Task<DeleteAccountResponse> IIdAccount.DeleteAccount(DeleteAccountRequest request, CancellationToken cancellation) => throw new NotImplementedException();
    Task<GetPassportResponse> IIdPassport.GetPassport(GetPassportRequest request, CancellationToken cancellation) => throw new NotImplementedException();
    Task<CreatePassportResponse> IIdPassport.CreatePassport(CreatePassportRequest request, CancellationToken cancellation) =>
        throw new NotImplementedException();
    Task<UpdatePassportResponse> IIdPassport.UpdatePassport(UpdatePassportRequest request, CancellationToken cancellation) =>
        throw new NotImplementedException();
    Task<DeletePassportResponse> IIdPassport.DeletePassport(DeletePassportRequest request, CancellationToken cancellation) =>
        throw new NotImplementedException();
    Task<ProfileInfoHistoryResponse[]> IIdAdmin.ProfileInfoHistory(ProfileInfoHistoryRequest request, CancellationToken cancellation) =>
        throw new NotImplementedException();
    Task<ProfileInfoHistoryResponse[]> IIdAdmin.GetHistoryByTokenId(GetHistoryByTokenIdWebRequest request, CancellationToken cancellation) =>
        throw new NotImplementedException();
    Task<ProfileInfoHistoryResponse[]> IIdAdmin.GetHistoryByToken(GetHistoryByTokenWebRequest request, CancellationToken cancellation) =>
        throw new NotImplementedException();
}
