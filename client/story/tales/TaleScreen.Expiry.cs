namespace Corvane.Gui.Story;

// Lets timed actions expire whose time is over. This only happens when the screen opens or closes, so that the player can still complete them in between.
public sealed partial class TaleScreen
{
    ExpireState _expireState = ExpireState.Always;

    /// <summary>When timed actions can expire next. Once the screen has opened, this is <see cref="Always"/> again.</summary>
    enum ExpireState
    {
        // When the screen closes, and when it opens.
        Always,
        // Neither when the screen closes nor when the actions are updated next, because the player has chosen a timed action.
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
        // Not while the screen is still showing what has changed since the last time, because it has only just updated the actions.
        if (_expireState == ExpireState.Always && OpenAnimationsDone.IsCompleted && !IsGone)
            await CompleteExpiredActions();
        await base.OnClose();
    }

    /// <summary>Keeps timed actions from expiring when the player leaves the screen for an action. Call this before the screen closes.</summary>
    void KeepTimedActions(TaleActionData reason) => _expireState = reason is TimepressTaleActionData ? ExpireState.DontExpire : ExpireState.OnOpen;

    /// <summary>Returns whether timed actions can expire in the update that begins now. From then on, they expire as usual again.</summary>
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
