using Corvane.Gui;
using Corvane.Gui.Story;
using Corvane.Network;

namespace Corvane.Story;

// Gives timed actions extra time when their deadlines have passed. Each action gets it only once.
public sealed partial class GameSceneTales
{
    readonly List<Timer> _actionTimers = [];

    /// <summary>Restarts the timers. Call this when timed actions may have got a deadline or ended.</summary>
    public void UpdateActionTimers()
    {
        StopTimers();
        foreach (var action in Module.ActiveTimepressActions)
            if (action is { finishTime.IsNull: false, ExtraTime: false })
                _actionTimers.Add(Timer.SetTimeout(() => OnActionTimer(action.actionData).Forget(), action.finishTime));
    }

    /// <summary>Gives extra time to an action whose deadline has passed, and shows this on its card.</summary>
    async Task OnActionTimer(TaleActionData action)
    {
        // If the computer has slept, the extra time must start now, not at the deadline. The server only learns the current time later in this frame.
        await Wait.NextFrame;
        // The extra time shouldn't pass while the window is minimised.
        await Connection.WaitForPlayer();
        if (IsGone)
            return;
        var screen = ScreenController.Instance.GetTopScreen<TaleScreen>();
        // In the meantime, the action may have ended, or a request for another action may have given extra time to this one, too.
        if (Module.GetProgress(action) is { CanStartExtraTime: true })
            // If the player sees the end of the deadline on the open screen, the action expires when the screen closes, even if extra time is left.
            await new Tales.StartExtraTime { setIgnoreExtraTime = screen != null };
        if (!IsGone && screen is { opened: true })
            screen.GetActionView(action)?.UpdateView();
    }

    void StopTimers()
    {
        _actionTimers.ForEach(timer => timer.Stop());
        _actionTimers.Clear();
    }
}
