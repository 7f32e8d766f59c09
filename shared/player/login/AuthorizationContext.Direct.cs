using Corvane.Contracts;
using Corvane.Modules;

namespace Corvane;

// Logins that name a profile, with which developers can play as any player. Profile ids aren't secret, so the login must contain a valid signature.
// At the moment, all these logins are refused, because CryptoUtils.VerifyData can't check signatures yet.
public sealed partial class AuthorizationContext
{
    /// <summary>The type of a login that sets none. Such a login contains the id of a profile, which is used without a look-up.</summary>
    const AuthPlatform NoType = 0;

    static bool NamesProfile(Status.AuthData auth) => auth.Type is AuthPlatform.Account or NoType;

    /// <summary>Checks the signature, and returns the id of the profile that the login names.</summary>
    async Task<string?> GetProfileDirectly(Status.AuthData auth)
    {
        if (!CryptoUtils.VerifyData(auth.deviceId ?? "", auth.signature))
            throw new SharedLogicException(ErrorType.NotAuthenticated, $"Direct auth not allowed for {auth.authId}");
        if (auth.Type == NoType)
            return auth.authId;

        string? profileId = await _mapper.GetProfileId(auth.authId!, auth.innerId);
        if (string.IsNullOrEmpty(profileId))
            throw new SharedLogicException(ErrorType.AccountInvalid, $"Profile {auth.authId} not found");
        await LinkDevice(profileId, auth.deviceId!);
        return profileId;
    }

    /// <summary>Links a device to a profile. Refuses the login if the device already belongs to another one.</summary>
    async Task LinkDevice(string profileId, string deviceId)
    {
        string? owner = await _mapper.GetProfileId(deviceId, AuthPlatform.Device);
        if (owner == null)
            await _mapper.LinkToken(profileId, deviceId, AuthPlatform.Device);
        else if (owner != profileId)
            throw new SharedLogicException(ErrorType.AccountInvalid, $"DeviceId {Secrets.Mask(deviceId)} linked to other profile");
    }
}
