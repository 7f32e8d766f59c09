namespace Corvane.Modules;

public sealed partial class Status
{
    /// <summary>The response to a login, with information about the server and the player.</summary>
    public sealed class AuthResponseData : Response
    {
        /// <summary>The hash of the configuration that the server uses.</summary>
        public string? serverConfig;

        public int serverBuild;
        public string? serverVersion;

        /// <summary>The player's number in the accounts service, or 0 if it is unknown.</summary>
        public long playerIndex;

        public string? sessionId;

        /// <summary>The values that operators can change while the server runs, serialized. The keys are the ids of their records.</summary>
        public ItemIdCollection<byte[]>? globalData;

        /// <summary>The social accounts that are linked to the profile.</summary>
        public List<SocialToken>? socials;
    }
}
