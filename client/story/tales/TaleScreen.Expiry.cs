namespace Corvane.Gui.Story;

// Lets timed actions expire whose time is over. This only happens when the screen opens or closes, so that the player can still complete them in between.
public sealed partial class TaleScreen
{
    /// <summary>When timed actions expire next. A click on an action can change this until the screen has opened again.</summary>
    ExpireState _expireState = ExpireState.Always;

    /// <summary>Timed actions expire when the screen closes and when it opens (Always), only when it opens (OnOpen), or neither time (DontExpire).</summary>
    enum ExpireState { Always = 0, DontExpire = 1, OnOpen = 2 }

    /// <summary>Whether actions that are about to expire already look expired. Only true while the screen is opening.</summary>
    public bool ShowReadyToExpireState { get; private set; }

    bool ExpiresOnOpen => _expireState != ExpireState.DontExpire;

    protected internal override async Task OnClose()
    {
        // While the screen is still showing what has changed since the last time, it has only just let actions expire.
        if (_expireState == ExpireState.Always && OpenAnimationsDone.IsCompleted && !IsGone)
            await CompleteExpiredActions();
        await base.OnClose();
    }

    /// <summary>Keeps timed actions from expiring when the player leaves the screen for an action. Call this before the screen closes.</summary>
    /// <param name="reason">The action. If it is a timed one, nothing expires when the screen opens again, either.</param>
    void KeepTimedActions(TaleActionData reason) => _expireState = reason is TimepressTaleActionData ? ExpireState.DontExpire : ExpireState.OnOpen;

    /// <summary>Called when the screen has opened. From now on, timed actions only look expired if they are, and the next time they expire as usual.</summary>
    void ResetExpiry() => (_expireState, ShowReadyToExpireState) = (ExpireState.Always, false);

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
