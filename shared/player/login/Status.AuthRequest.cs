using Corvane.Contracts;

namespace Corvane.Modules;

public sealed partial class Status
{
    /// <summary>The first request of every connection. Records the login in the profile, and returns information about the server and the player.</summary>
    /// <remarks>Before the server runs this request, <see cref="AuthorizationContext"/> reads it to find the player's profile.</remarks>
    public sealed class AuthRequest : AsyncRequest<AuthResponseData>
    {
        /// <summary>The client's platform, such as "Android". "Unknown" for computers.</summary>
        public string? platform;

        public StoreType store;
        public AuthData auth;

        /// <summary>Whether to mark the player as a cheater.</summary>
        public bool cheater;

        /// <summary>The id under which advertisers know the device, or null.</summary>
        public string? advId;

        /// <summary>A description of the device's hardware, for analytics.</summary>
        public string? systemInfo;

        /// <summary>The id of the client's session, which continues after a lost connection. If null, the server creates an id.</summary>
        public string? sessionId;

        /// <summary>The language in which the client starts. Only the player's first login uses it.</summary>
        public string? langISO;

        public string? deviceName;
        public string? deviceLang;

        /// <summary>The difference between the device's time zone and UTC, in whole hours.</summary>
        public int timezoneOffset;

        public override string service => ServerCommandHandler.AuthService;

        protected override async Task Process(Status status, AuthResponseData response)
        {
            DescribeServer(response);
            await DescribePlayer(status, response);
            SetSession(response);

            var previousLogin = status.lastAuth;
            RecordLogin(status, response.serverVersion);
            RecordDevice(status);
            // Other modules now update their timed events, whose dates are part of the analytics events below.
            await DispatchServerAsyncEvent(new NewSessionEvent(Timestamp.Now - previousLogin));

            // Later, the player can choose another language in the settings.
            status.langISO ??= langISO;
            AnalyticsEvent.Visit().ServerTrack();
            AnalyticsEvent.SessionStart(systemInfo, status.langISO).ServerTrack();
        }

        static void DescribeServer(AuthResponseData response)
        {
            var core = SharedLogicCore.Instance!;
            response.serverConfig = core.ConfigHash;
            response.serverBuild = core.Version!.PipelineId;
            response.serverVersion = core.Version.AppVersion;
        }

        /// <summary>Adds the player's social accounts and number. The number never changes, so the profile keeps it after the first login.</summary>
        async Task DescribePlayer(Status status, AuthResponseData response)
        {
            var accounts = SharedLogicCore.Instance!.ServiceLocator!.Resolve<IIdMapperService>();
            var tokens = await accounts.GetTokens(Profile.current!.id!);
            response.socials = [.. tokens.GetSocialTokens()];
            if (status.innerId == 0)
                status.innerId = await FindInnerId(accounts);
            response.playerIndex = status.innerId;
        }

        /// <summary>Returns the number that the accounts service has given to the player, or 0 if there is none.</summary>
        async Task<long> FindInnerId(IIdMapperService accounts)
        {
            var token = auth.ToToken();
            var found = await accounts.GetProfileByToken(new() { Token = token.Token, Type = token.Type, WithTokens = true });
            // The service returns the profiles that the token opens or, for an unknown token, a single result without a profile.
            bool isKnown = found.Any(result => !string.IsNullOrWhiteSpace(result.ProfileId));
            return isKnown ? found[0].InnerId ?? 0 : 0;
        }

        /// <summary>Continues the client's session or begins a new one.</summary>
        void SetSession(AuthResponseData response)
        {
            // The id only marks log messages and analytics events, so the client may choose it.
            response.sessionId = sessionId ?? UniqueId.NewHash();
            if (Profile.current is ServerProfile server)
                server.SessionId = response.sessionId;
        }

        /// <summary>Stores the time of the login. The player's first login also counts as the installation.</summary>
        static void RecordLogin(Status status, string? appVersion)
        {
            status.lastAuth = Timestamp.Now;
            // When the profile was loaded, this time was compared with the clock, which may have been set back. The next login mustn't react to that again.
            status.notedTime = Timestamp.Null;
            bool isFirstLogin = status.installTime.IsNull;
            if (isFirstLogin)
            {
                status.installTime = Timestamp.Now;
                status.installVersion = appVersion;
            }
        }

        void RecordDevice(Status status)
        {
            // Players who were once marked as cheaters stay marked.
            status.cheater |= cheater;
            status.platform = platform;
            status.store = store;
            status.deviceId = auth.deviceId;
            status.SetAdvertisingId(advId);
            status.deviceName = deviceName;
            status.deviceLang = deviceLang;
            status.timezoneOffset = timezoneOffset;
        }

        /// <summary>Handles the response on the client, except for the profile data in the reply.</summary>
        /// <remarks>The connection itself loads that data afterwards. The base class would always apply it as a change to the previous profile.</remarks>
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
    }

    /// <summary>Raised at every login, even if the client only reconnects.</summary>
    /// <param name="absenceDuration">The time since the previous login. For a new player, the time since 1970.</param>
    public readonly record struct NewSessionEvent(Duration absenceDuration) : IAsyncServerEvent;
}
