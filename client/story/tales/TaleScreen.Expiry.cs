namespace Corvane.Gui.Story;

// Lets timed actions expire whose time is over. This only happens when the screen opens or closes, so that the player can still complete them in between.
public sealed partial class TaleScreen
{
    /// <summary>When timed actions expire next. When the screen has opened, this becomes <see cref="ExpireState.Always"/> again.</summary>
    ExpireState _expireState = ExpireState.Always;

    // Always: when the screen closes, and when it opens.
    // OnOpen: only when it opens again, because the player is leaving it for a paid action.
    // DontExpire: neither time, because the player is busy with a timed action.
    enum ExpireState { Always = 0, DontExpire = 1, OnOpen = 2 }

    /// <summary>Whether actions that are about to expire already look expired. Only true while the screen is opening.</summary>
    public bool ShowReadyToExpireState { get; private set; }

    bool ExpiresOnOpen => _expireState is ExpireState.OnOpen or ExpireState.Always;

    protected internal override async Task OnClose()
    {
        // While the screen is still showing what has changed since the last time, it has only just let actions expire.
        if (_expireState == ExpireState.Always && OpenAnimationsDone.IsCompleted && !IsGone)
            await CompleteExpiredActions();
        await base.OnClose();
    }

    /// <summary>Keeps timed actions from expiring when the player leaves the screen for an action. Call this before the screen closes.</summary>
    void KeepTimedActions(TaleActionData reason) => _expireState = reason is TimepressTaleActionData ? ExpireState.DontExpire : ExpireState.OnOpen;

    /// <summary>Returns whether timed actions expire now that the screen has opened. From then on, they expire as usual.</summary>
    bool TakeExpiry()
    {
        bool expires = ExpiresOnOpen;
        _expireState = ExpireState.Always;
        ShowReadyToExpireState = false;
        return expires;
    }

    async Task CompleteExpiredActions()
    {
        if (!Module.ActiveTimepressActions.Any(action => action.CanExpireNow))
            return;
        using var busy = ScreenController.LockScreen();
        var expired = await new Tales.CompleteExpiredActions();
        foreach (var action in expired.actions)
            await _cards.Remove(action, isDone: false);
    }
}
