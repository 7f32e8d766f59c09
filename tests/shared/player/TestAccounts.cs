/*
 * Stands in for the accounts service in tests with an in-memory list of links, each joining a
 * profile to a platform type and a token. Requests to create, link and unlink change the list, and
 * lookups by profile or token search it, so a test sees the effects of earlier requests to the
 * same instance. Service presents the instance as the interface, while Link and TokensOf let a
 * test prepare and inspect the links directly.
 */
using Corvane.Contracts;

namespace Corvane.Tests;

/// <summary>An accounts service for tests. It keeps in memory which accounts open which profile.</summary>
sealed class TestAccounts
{
    readonly List<(string profile, AuthPlatform type, string token)> _links = [];
    readonly List<string> _profiles = [];

    /// <summary>Whether the next request to link an account fails.</summary>
    public bool Broken { get; set; }

    /// <summary>
    /// Created on first use and then kept, so repeated reads return the same fake.
    /// </summary>
    public IIdMapperService Service => field ??= FakeService.For<IIdMapperService>(this);

    public void Link(string profile, AuthPlatform type, string token) => _links.Add((profile, type, token));

    public string[] TokensOf(string profile) => [.. _links.Where(link => link.profile == profile).Select(link => $"{link.type}:{link.token}")];

    public Task<CreateProfileResponse> CreateProfile(CreateProfileRequest request)
    {
        _profiles.Add(request.ProfileId!);
        request.Tokens!.ForEach(token => Link(request.ProfileId!, token.Type, token.Token!));
        // InnerId is the number of profiles created so far, so the first one gets 1.
        return Task.FromResult(new CreateProfileResponse { ProfileId = request.ProfileId, InnerId = _profiles.Count });
    }

    public Task<GetProfileByProfileIdResponse> GetProfileByProfileId(GetProfileByProfileIdRequest request) =>
        Task.FromResult(new GetProfileByProfileIdResponse { ProfileId = request.ProfileId, Tokens = Tokens(request.ProfileId!) });

    public Task<GetProfileByTokenResponse[]> GetProfileByToken(GetProfileByTokenRequest request) => Task.FromResult(Find(request));

    /// <summary>
    /// A token without a link still yields one entry, with its type and token but no ProfileId.
    /// </summary>
    public Task<GetProfileByTokenResponse[]> GetProfilesByToken(GetProfilesByTokensRequest request) =>
        Task.FromResult<GetProfileByTokenResponse[]>([.. request.Tokens!.SelectMany(token => Find(token)
            .DefaultIfEmpty(new() { Type = token.Type, Token = token.Token }))]);

    public async Task<ProfileLinkResponse> ProfileLink(ProfileLinkRequest request)
    {
        await Task.Yield();
        if (Broken)
        {
            // Reset before throwing, so a single request fails and a retry succeeds. Nothing has
            // been linked at this point.
            Broken = false;
            throw new IOException("The service is down");
        }
        request.Tokens!.ForEach(token => Link(request.ProfileId!, token.Type, token.Token!));
        return new() { Tokens = Tokens(request.ProfileId!) };
    }

    public async Task<ProfileUnlinkResponse> ProfileUnlink(ProfileUnlinkRequest request)
    {
        await Task.Yield();
        // Tuples compare by value, and Remove deletes one match, so a link that was added twice
        // remains once.
        request.Tokens!.ForEach(token => _links.Remove((request.ProfileId!, token.Type, token.Token!)));
        return new() { Tokens = Tokens(request.ProfileId!) };
    }

    List<TokenInfo> Tokens(string profile) =>
        [.. _links.Where(link => link.profile == profile).Select(link => new TokenInfo { Type = link.type, Token = link.token })];

    GetProfileByTokenResponse[] Find(GetProfileByTokenRequest request) => [.. _links
        .Where(link => link.type == request.Type && link.token == request.Token)
        .Select(link => new GetProfileByTokenResponse { ProfileId = link.profile, Type = link.type, Token = link.token, InnerId = 7 })];
}
