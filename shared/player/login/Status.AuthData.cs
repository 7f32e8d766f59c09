using Corvane.Contracts;

namespace Corvane.Modules;

public sealed partial class Status
{
    /// <summary>The credentials with which a client logs in.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public struct AuthData
    {
        public string? deviceId;

        /// <summary>The <see cref="AuthPlatform"/> of the login. If it is Account or 0, <see cref="authId"/> names a profile.</summary>
        public int authType;

        /// <summary>The profile's id for a login by profile, or the token of a social network. Not needed for a login by device.</summary>
        public string? authId;

        /// <summary>The signature of <see cref="deviceId"/>. Required only if <see cref="authId"/> names a profile.</summary>
        public string? signature;

        /// <summary>Whether <see cref="authId"/> is the player's <see cref="Status.innerId"/> or <see cref="ShortId"/> instead of the profile's id.</summary>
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
