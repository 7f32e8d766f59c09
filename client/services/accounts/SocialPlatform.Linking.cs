using Corvane.Gui;
using Corvane.Gui.Services;
using Corvane.Shell;

namespace Corvane.Services;

// Links the player's account to the town. If the account is already linked to another town, the player chooses one of the two.
public abstract partial class SocialPlatform
{
    readonly TownLink _link = new(type.GetTokenType());
    Task<Result>? _choice; // The last question about which town to keep. It may still be open.

    /// <summary>Whether the player is signed in with the account that is linked to this town.</summary>
    public bool IsLinked => IsLoggedIn && _link.LinkedToken == Token;

    /// <summary>Whether the account is linked to another town, so that the player must choose between the two towns.</summary>
    public bool HasConflict => _link.ConflictProfile != null;

    string? Token => _socialInfo?.UserId;

    /// <summary>Sets the account that is linked to this town, according to the server.</summary>
    public void SetToken(string? token) => _link.LinkedToken = token;

    /// <summary>Signs the player in and links the account to the town. If it is already linked, removes the link and signs the player out.</summary>
    public async Task<Result> SwitchLogInAndLink()
    {
        if (IsLinked)
        {
            await Unlink();
            return await LogOut();
        }
        bool isLoggedIn = IsLoggedIn || await LogIn();
        if (!isLoggedIn)
            return Result.Fail;
        // The account may still be linked from an earlier login.
        return IsLinked ? Result.Success : await Link(resolveConflict: true);
    }

    /// <summary>Links the account to this town, unless it is already linked to another one. Throws if the request fails.</summary>
    /// <param name="resolveConflict">Whether to ask immediately about a conflict. If false, a conflict returns Fail, and AccountsFeature asks later.</param>
    public async Task<Result> Link(bool resolveConflict)
    {
        await _link.Add(Token);
        if (_disposed)
            return Result.Fail; // The game has restarted in the meantime.
        if (!HasConflict)
            return Result.Success;
        return resolveConflict ? await ResolveConflict() : Result.Fail;
    }

    public virtual Task Unlink() => _link.Remove();

    /// <summary>Asks whether to keep this town or the one to which the account is linked. If the question is already open, returns its result.</summary>
    public Task<Result> ResolveConflict() => Share(ref _choice, Choose);

    /// <summary>Links an account with which the player signed in outside the game. If it belongs to another town, the player chooses a town later.</summary>
    public void CheckMissingLink() => LinkMissing().Forget();

    async Task LinkMissing()
    {
        bool isReady = await Init();
        if (isReady && !_disposed && IsLoggedIn && !IsLinked)
            await Link(resolveConflict: false);
    }

    async Task<Result> Choose()
    {
        if (_link.ConflictProfile is not { } otherTown)
            return Result.Success;
        string? token = Token; // The conflict is about this account, even if the player is signed out while choosing.
        bool? choosesOther = await ScreenController.Screen<SocialConflictScreen>().Show(otherTown).WaitForResult<SocialConflictScreen, bool?>();
        if (choosesOther == null)
            return Result.Fail; // The game has closed all screens before the choice.
        bool staysHere = await _link.Choose(token, isThisTown: !choosesOther.Value);
        if (_disposed)
            return Result.Fail;
        if (staysHere)
            return Result.Success;
        // The server has linked this device to the other town, or its response was lost. The next login opens the town that is really linked.
        Initialization.RestartGame(resetSession: true).Forget();
        return Result.Restart;
    }
}
