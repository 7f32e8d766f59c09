namespace Corvane.Modules;

public sealed partial class Status
{
    /// <summary>What the server says of itself and of the player at a login.</summary>
    public sealed class AuthResponseData : Response
    {
        /// <summary>Names the configuration that the server has loaded.</summary>
        public string? serverConfig;

        public int serverBuild;
        public string? serverVersion;

        /// <summary>The player's number; 0 when it is unknown.</summary>
        public long playerIndex;

        public string? sessionId;

        /// <summary>Global data by the item that declares it.</summary>
        public ItemIdCollection<byte[]>? globalData;

        /// <summary>The social accounts that are linked to the profile.</summary>
        public List<SocialToken>? socials;
    }
}
