using Corvane.Gui;
using Corvane.Gui.Story;
using Corvane.Network;

namespace Corvane.Story;

// Gives timed actions extra time when their deadlines have passed.
public sealed partial class GameSceneTales
{
    readonly List<Timer> _actionTimers = [];

    /// <summary>Restarts the timers for the deadlines of all timed actions that don't have extra time yet.</summary>
    public void UpdateActionTimers()
    {
        StopTimers();
        foreach (var action in Module.ActiveTimepressActions)
            if (action is { finishTime.IsNull: false, ExtraTime: false })
                _actionTimers.Add(Timer.SetTimeout(() => OnActionTimer(action.actionData).Forget(), action.finishTime));
    }

    /// <summary>Gives extra time to a timed action whose deadline has passed.</summary>
    async Task OnActionTimer(TaleActionData action)
    {
        // Wait until the window isn't minimised, so that the player sees the result.
        await Wait.NextFrame;
        await Connection.WaitForPlayer();
        if (IsGone)
            return;
        var screen = ScreenController.Instance.GetTopScreen<TaleScreen>();
        // The tale may already have ended while its last scenario is still playing. Then there is no progress.
        // If the player sees the end of the deadline on the open screen, the action expires when the screen closes, even if extra time is left.
        if (Module.GetProgress(action) is { CanStartExtraTime: true })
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
