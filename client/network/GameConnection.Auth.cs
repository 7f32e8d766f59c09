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
    /// <param name="keepsProfile">Whether the client already has the profile, which is then updated instead of loaded.</param>
    async Task<Status.AuthResponseData> Auth(ProfileConfig configuration, ServerVersionInfo server, bool keepsProfile)
    {
        // Unlike all other requests, the login doesn't refer to a certain state of the profile.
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

    /// <summary>Asks the server to update or repair the modules that need it, for example because their format has changed.</summary>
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
