/*
 * Keeps the simulated logins in a list in local storage, which instances of different types share,
 * so each one finds its own entry by the type. Init of the base class calls SilentLogIn, which
 * signs the player in without a window if there is an entry. Otherwise, LogIn opens the window and
 * adds one, and LogOut removes it.
 */
using Corvane.Network;

namespace Corvane.Services;

/// <summary>Simulates a service in builds with cheats. The device itself is the only account, and a window asks the developer whether to sign in.</summary>
public sealed class SocialPlatformStub(SocialType type) : SocialPlatform(type)
{
    public static bool Enabled => AppVersion.App.IsCheats;

    static List<SocialUserId> Logins => Storage.Player().logins;

    protected override Task<bool> InitInternal() => Task.FromResult(true);

    protected override Task<ISocialInfo?> SilentLogIn() =>
        Task.FromResult<ISocialInfo?>(Logins.Find(IsOfThis) is { } login ? new SocialInfo(login.userId) : null);

    protected override async Task<ISocialInfo?> LogInInternal()
    {
        // Draw overwrites this whenever it runs, so it holds the button's state from the last
        // call. If it is false when the window ends, the login counts as cancelled.
        bool isPressed = false;
        await DebugView.DrawWindowAsync(Draw, new(.25f));
        if (!isPressed)
            return null;
        var login = new SocialUserId { type = Type, userId = DeviceAccount.GetId(ProfileConfig.DefaultDeviceId, Type) };
        Logins.Add(login);
        return new SocialInfo(login.userId);

        bool Draw(DebugGui gui)
        {
            gui.Text($"LogIn to {Type}?");
            return isPressed = gui.Button("LogIn");
        }
    }

    protected override Task<Result> LogOutInternal()
    {
        // Without an entry the result is still Success, so LogOut of the base class clears the
        // account in either case.
        if (Logins.Find(IsOfThis) is { } login)
            Logins.Remove(login);
        return Task.FromResult(Result.Success);
    }

    bool IsOfThis(SocialUserId login) => login.type == Type;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>The accounts with which the device is signed in.</summary>
        public List<SocialUserId> logins = [];
    }

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class SocialUserId
    {
        public SocialType type;
        public string userId = "";
    }

    sealed record SocialInfo(string UserId) : ISocialInfo;

    sealed class Storage : LocalStorage.LocalStorageData<SocialPlatformStub, StorageData>;
}
