using Corvane.Contracts;

namespace Corvane.Modules;

public sealed partial class Status
{
    /// <summary>The credentials of a login. <see cref="AuthorizationContext"/> finds the profile that they open.</summary>
    /// <remarks>
    /// <para>There are three kinds of logins:</para>
    /// <list type="bullet">
    /// <item>The game logs in with the id of its <see cref="Device"/>.</item>
    /// <item>Servers also accept the token of a social account together with the device's id, but the game doesn't log in this way.</item>
    /// <item>A <see cref="Direct"/> login lets developers open any player's profile. Servers refuse it until they can check signatures.</item>
    /// </list>
    /// </remarks>
    [SharedSerializable(SharedSerializableMode.Public)]
    public struct AuthData
    {
        public string? deviceId;

        /// <summary>The kind of login, as an <see cref="AuthPlatform"/>: Device, a social network, or Account for a direct login.</summary>
        /// <remarks>If it isn't set (0), the login is also direct, and <see cref="authId"/> must be the profile's id.</remarks>
        public int authType;

        /// <summary>The token of a social account or, in a direct login, the id of the profile or player. Null in a login by device.</summary>
        public string? authId;

        /// <summary>The signature of <see cref="deviceId"/>. Required only in a direct login.</summary>
        public string? signature;

        /// <summary>Whether <see cref="authId"/> is the player's <see cref="Status.innerId"/> or <see cref="ShortId"/> instead of the profile's id.</summary>
        public bool innerId;

        public readonly AuthPlatform Type => (AuthPlatform)authType;

        /// <summary>Creates a direct login to a profile. The server links the device to this profile, so the device must not belong to another one.</summary>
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
