using Corvane.Services;

namespace Corvane.Network;

// The requests with which each login begins. They also bring the client's profile up to date.
public partial class GameConnection
{
    protected virtual Status.AuthRequest GetAuthRequest(ProfileConfig configuration, ServerVersionInfo server)
    {
        var request = configuration.CreateAuthRequest();
        request.advId = Analytics.advertisingId;
        return request;
    }

    /// <summary>Logs the player in, and brings the client's profile up to date.</summary>
    /// <param name="keepsProfile">Whether to keep the loaded modules, to which other objects refer. The server sends the whole profile in any case.</param>
    async Task<Status.AuthResponseData> Auth(ProfileConfig configuration, ServerVersionInfo server, bool keepsProfile)
    {
        // Unlike all other requests, the login doesn't refer to a certain state of the profile. Its reply sets the new hash.
        hash = null;
        var request = GetAuthRequest(configuration, server);
        var reply = await WaitResponse(request);
        // Set the time before the profile is loaded, and again afterwards, because a cheat may have stopped the time of this profile.
        SyncWithServerTime(new(reply.GameSessionTime), force: true);
        if (keepsProfile)
            profile.ApplyClientPatch(reply.ProfileData);
        else
            profile.LoadFromServer(reply.ProfileData!);
        profile.hash = hash;
        SyncWithServerTime(new(reply.GameSessionTime), force: false);
        return request.GetResult();
    }

    /// <summary>Lets the server repair modules, and end interrupted tutorials and games. Some of these continue if the client is only reconnecting.</summary>
    async Task Validate(bool reconnecting)
    {
        var names = new HashSet<string>(profile.GetModulesThatNeedServerValidation() ?? []);
        foreach (var (name, type) in Module.allModules)
            if (profile.GetModule(type, readOnly: true) is IModuleValidate { NeedValidate: true })
                names.Add(name);
        if (names.Count > 0)
            await WaitResponse(new Status.ValidateModules { validateList = [.. names], reconnecting = reconnecting });
    }
}
