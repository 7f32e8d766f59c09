namespace Corvane.Gui.Story;

// Lets timed actions expire whose time is over. This only happens when the screen closes or opens, so that the player can still complete them in between.
// While the screen opens, such actions already look expired. The update that follows calls TakeExpiry, and then lets them expire.
public sealed partial class TaleScreen
{
    ExpireState _expireState = ExpireState.Always;

    /// <summary>When timed actions can expire next. Each update of the actions resets this to <see cref="Always"/>.</summary>
    enum ExpireState
    {
        // When the screen closes, and when it opens again.
        Always,
        // Neither when the screen closes nor in the next update, because the player has chosen a timed action.
        DontExpire,
        // Only when the screen opens again, because the player is leaving it for an action without a deadline.
        OnOpen
    }

    /// <summary>Whether actions that are about to expire already look expired. Only true while the screen is opening.</summary>
    public bool ShowReadyToExpireState { get; private set; }

    public bool LooksExpired(TaleActionProgress action) => action.Expired || ShowReadyToExpireState && action.CanExpireNow;

    bool ExpiresOnOpen => _expireState != ExpireState.DontExpire;

    protected internal override async Task OnClose()
    {
        // If the screen is still showing changes, it has only just updated the actions. After a logout, there are none.
        if (_expireState == ExpireState.Always && OpenAnimationsDone.IsCompleted && !IsGone)
            await CompleteExpiredActions();
        await base.OnClose();
    }

    /// <summary>Keeps timed actions from expiring when the screen closes for an action, and after a timed one also at the next opening.</summary>
    void KeepTimedActions(TaleActionData reason) => _expireState = reason is TimepressTaleActionData ? ExpireState.DontExpire : ExpireState.OnOpen;

    /// <summary>Returns whether timed actions can expire in the update that begins now, and resets the state for the next one.</summary>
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
