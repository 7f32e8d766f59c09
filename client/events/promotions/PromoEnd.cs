using Corvane.Gui;
using Corvane.Services;
using Corvane.Story;

namespace Corvane.Events;

/// <summary>
/// The moment in which the time of a promotion is up. Whatever needs it to run follows it, and gets out of the way of what is shown
/// then. For a window that is one line in its <c>Setup</c>: <c>promo.Ended.Follow(this);</c>
/// </summary>
public sealed class PromoEnd(PromoBehaviour promo)
{
    readonly List<(object Who, Func<Task> Leaves)> _followers = [];

    /// <summary>The player has got something and hasn't seen it yet, or the store hasn't answered.</summary>
    static bool IsPlayerOwed => IAPManager.Instance.IsWaitForPurchaseResult || ScreenController.Instance.HasInStack<IRewardScreen>();

    /// <summary>Closes all that lies above the window, then the window. What the player has just got they look at first.</summary>
    public void Follow(UIScreen window) => Follow(window, () => Close(window));

    /// <param name="window">Follows until it closes. If it opens too late, it leaves at once.</param>
    /// <param name="leaves">What it does instead of closing: those that stay call <see cref="Uncover"/> and show the end themselves.</param>
    public void Follow(UIScreen window, Func<Task> leaves)
    {
        // It may be set up anew while it is open.
        Remove(window);
        Add(window, LeaveWhenOpen);
        window.OnCompleted(() => Remove(window));
        if (!promo.IsActiveTimeRange)
            LeaveWhenOpen().Forget();

        async Task LeaveWhenOpen()
        {
            while (ScreenController.Instance.InTransition)
                await 0f;
            await leaves();
        }
    }

    /// <param name="leaves">Ends when nothing is in the way any more. Those that came last are called first, one after another.</param>
    /// <returns>Ends it.</returns>
    public Action Follow(Func<Task> leaves)
    {
        Add(leaves, leaves);
        return () => Remove(leaves);
    }

    /// <summary>Closes all that lies above the window. What was being taught there ends, too; what the player has just got they look at first.</summary>
    /// <returns>False when the window has closed meanwhile.</returns>
    public static async Task<bool> Uncover(UIScreen window)
    {
        var screens = ScreenController.Instance;
        while (window is { opened: true, IsDestroyed: false } && (IsPlayerOwed || screens.InTransition || TutorialSystem.active || screens.Peek() != window))
        {
            if (!IsPlayerOwed && !screens.InTransition)
                // From this frame on no question can be answered that would cost something.
                using (ScreenController.LockScreen())
                {
                    TutorialSystem.BreakOff();
                    await screens.Uncover(window);
                }
            await 0f;
        }
        return window is { opened: true, IsDestroyed: false };
    }

    /// <summary>Closes all that lies above the window, then the window.</summary>
    public static async Task Close(UIScreen window)
    {
        // It may be opening.
        while (ScreenController.Instance.InTransition)
            await 0f;
        while (await Uncover(window))
        {
            // It may be in the middle of something, or the player watches something there.
            if (!window.Locked && !ScreenController.Instance.Locked)
                window.Close();
            await 0f;
        }
    }

    internal async Task Raise()
    {
        foreach (var (_, leaves) in _followers.ToArray().Reverse())
            try
            {
                await leaves();
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                // The others still have to go.
                Log.Exception(failure);
            }
    }

    void Add(object who, Func<Task> leaves) => _followers.Add((who, leaves));

    void Remove(object who) => _followers.RemoveAll(follower => follower.Who == who);
}
