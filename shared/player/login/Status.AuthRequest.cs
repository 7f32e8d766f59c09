using Corvane.Contracts;

namespace Corvane.Modules;

public sealed partial class Status
{
    /// <summary>The first request of every connection. Records the login and returns information about the server.</summary>
    /// <remarks>The host has already found the player's profile when this request runs.</remarks>
    public sealed class AuthRequest : AsyncRequest<AuthResponseData>
    {
        public string? platform;
        public StoreType store;
        public AuthData auth;

        /// <summary>Whether the client is a build with cheats.</summary>
        public bool cheater;

        /// <summary>The id under which advertisers know the device, or null.</summary>
        public string? advId;

        /// <summary>A description of the device's hardware, for analytics.</summary>
        public string? systemInfo;

        /// <summary>The session that the client continues after a lost connection. Null to begin a new one.</summary>
        public string? sessionId;

        public string? langISO;
        public string? deviceName;
        public string? deviceLang;

        /// <summary>The difference between the device's time zone and UTC, in whole hours.</summary>
        public int timezoneOffset;

        public override string service => ServerCommandHandler.AuthService;

        /// <summary>Handles the response except its profile data.</summary>
        /// <remarks>
        /// The reply contains the whole profile, which the connection loads afterwards. The base class would apply it as a change to the old profile.
        /// </remarks>
        public override void Success(Profile? profile, SharedMessage reply)
        {
            var data = reply.ProfileData;
            reply.ProfileData = null;
            try
            {
                base.Success(profile, reply);
            }
            finally
            {
                reply.ProfileData = data;
            }
        }

        protected override async Task Process(Status status, AuthResponseData response)
        {
            var core = SharedLogicCore.Instance!;
            response.serverConfig = core.ConfigHash;
            response.serverBuild = core.Version!.PipelineId;
            response.serverVersion = core.Version.AppVersion;

            var mapper = core.ServiceLocator!.Resolve<IIdMapperService>();
            var tokens = await mapper.GetTokens(Profile.current!.id!);
            response.socials = [.. tokens.GetSocialTokens()];
            if (status.innerId == 0)
                status.innerId = await FindInnerId(mapper);
            response.playerIndex = status.innerId;

            // The id only marks log messages and analytics events, so the client may choose it.
            response.sessionId = sessionId ?? UniqueId.NewHash();
            if (Profile.current is ServerProfile server)
                server.SessionId = response.sessionId;

            var absence = Timestamp.Now - status.lastAuth;
            Record(status, core.Version.AppVersion);
            await DispatchServerAsyncEvent(new NewSessionEvent(absence));
            status.langISO ??= langISO;

            AnalyticsEvent.Visit().ServerTrack();
            AnalyticsEvent.SessionStart(systemInfo, status.langISO).ServerTrack();
        }

        /// <summary>Returns the number that the account service has given to the profile, or 0 if there is none.</summary>
        async Task<long> FindInnerId(IIdMapperService mapper)
        {
            var token = auth.ToToken();
            var found = await mapper.GetProfileByToken(new() { Token = token.Token, Type = token.Type, WithTokens = true });
            // For an unknown token, the service returns a single result without a profile.
            bool hasProfile = found.Any(profile => !string.IsNullOrWhiteSpace(profile.ProfileId));
            return hasProfile ? found[0].InnerId ?? 0 : 0;
        }

        void Record(Status status, string appVersion)
        {
            status.lastAuth = Timestamp.Now;
            status.notedTime = Timestamp.Null;
            status.cheater |= cheater;
            status.platform = platform;
            status.store = store;
            status.deviceId = auth.deviceId;
            status.SetAdvertisingId(advId);
            status.deviceName = deviceName;
            status.deviceLang = deviceLang;
            status.timezoneOffset = timezoneOffset;
            if (!status.installTime.IsNull)
                return;
            status.installTime = Timestamp.Now;
            status.installVersion = appVersion;
        }
    }

    /// <summary>Raised at every login, even if the client only reconnects.</summary>
    public readonly record struct NewSessionEvent(Duration absenceDuration) : IAsyncServerEvent;
}
