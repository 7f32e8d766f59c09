using Corvane.Contracts;

namespace Corvane.Modules;

public sealed partial class Status
{
    /// <summary>Who wants to log in, and how it is proved.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public struct AuthData
    {
        public string? deviceId;

        /// <summary>An <see cref="AuthPlatform"/>; 0 when none is set.</summary>
        public int authType;

        /// <summary>For an account the profile's id, for a social network its token. A device needs none.</summary>
        public string? authId;

        /// <summary>Over the device id, for a login by profile.</summary>
        public string? signature;

        /// <summary><see cref="authId"/> is the player's number.</summary>
        public bool innerId;

        public readonly AuthPlatform Type => (AuthPlatform)authType;

        public static AuthData Direct(string profileId, string deviceId, string? signature, bool innerId) => new()
        {
            deviceId = deviceId,
            authType = (int)AuthPlatform.Account,
            authId = profileId,
            signature = signature,
            innerId = innerId,
        };

        public static AuthData Device(string deviceId) => new() { deviceId = deviceId, authType = (int)AuthPlatform.Device };

        public readonly TokenInfo ToToken() => new()
        {
            Type = Type,
            Token = Type == AuthPlatform.Device ? deviceId : authId,
        };
    }
}
