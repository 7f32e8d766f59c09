using Corvane.Contracts;

namespace Corvane.Modules;

public sealed partial class Status
{
    /// <summary>The credentials of a login. <see cref="AuthorizationContext"/> finds the profile that they open.</summary>
    /// <remarks>
    /// The game logs in with the id of its <see cref="Device"/>. For developers, there are also logins that name a profile (<see cref="Direct"/>), but the
    /// server refuses them until it can check signatures. The server also accepts social accounts, but the game doesn't log in with them.
    /// </remarks>
    [SharedSerializable(SharedSerializableMode.Public)]
    public struct AuthData
    {
        public string? deviceId;

        /// <summary>The kind of login, as an <see cref="AuthPlatform"/>. If it is Account, or 0 because it isn't set, the login names a profile.</summary>
        public int authType;

        /// <summary>The id of the profile that the login names, or the token of a social account. Not needed for a login by device.</summary>
        public string? authId;

        /// <summary>The signature of <see cref="deviceId"/>. Required only if the login names a profile.</summary>
        public string? signature;

        /// <summary>Whether <see cref="authId"/> is the player's <see cref="Status.innerId"/> or <see cref="ShortId"/> instead of the profile's id.</summary>
        public bool innerId;

        public readonly AuthPlatform Type => (AuthPlatform)authType;

        /// <summary>Creates a login that names a profile. The server links the device to this profile, so the device must not belong to another one.</summary>
        /// <param name="profileId">The profile's id or, if <paramref name="innerId"/> is true, the number or short id of its player.</param>
        public static AuthData Direct(string profileId, string deviceId, string? signature, bool innerId) => new()
        {
            deviceId = deviceId,
            authType = (int)AuthPlatform.Account,
            authId = profileId,
            signature = signature,
            innerId = innerId,
        };

        /// <summary>Creates a login with the id of a device. If the device is new, the server creates a profile for it.</summary>
        public static AuthData Device(string deviceId) => new() { deviceId = deviceId, authType = (int)AuthPlatform.Device };

        /// <summary>Returns the device or account with which the player logs in, as the accounts service identifies it.</summary>
        public readonly TokenInfo ToToken() => new()
        {
            Type = Type,
            Token = Type == AuthPlatform.Device ? deviceId : authId,
        };
    }
}
