using Corvane.Gui;
using Corvane.Services;
using Corvane.Story;

namespace Corvane.Events;

/// <summary>The end of a promotion's time. Screens that are valid only during the promotion subscribe to it and close.</summary>
/// <remarks>To subscribe, add one line to the <c>Setup</c> of a screen: <c>promo.Ended.Follow(this);</c></remarks>
public sealed class PromoEnd(PromoBehaviour promo)
{
    /// <summary>The methods to call at the end, each with the screen or method that subscribed it.</summary>
    readonly List<(object Owner, Func<Task> OnEnd)> _followers = [];

    /// <summary>Whether the player is looking at a reward or waiting for the store to confirm a purchase. Then a promotion's end closes no screens.</summary>
    static bool IsPlayerOwed => IAPManager.Instance.IsWaitForPurchaseResult || ScreenController.Instance.HasInStack<IRewardScreen>();

    /// <summary>Closes the screen and all screens above it when the promotion ends. Screens with rewards stay open until the player has closed them.</summary>
    public void Follow(UIScreen window) => Follow(window, () => Close(window));

    /// <summary>Calls a method when the promotion ends, or at once if it is already over. The method decides whether the screen closes.</summary>
    /// <param name="window">The screen. The subscription ends when the screen closes.</param>
    /// <param name="onEnd">The method to call. It should first close the screens above <paramref name="window"/> with <see cref="Uncover"/>.</param>
    public void Follow(UIScreen window, Func<Task> onEnd)
    {
        // Setup may run again while the screen is open. The new subscription then replaces the old one.
        Remove(window);
        _followers.Add((window, EndWhenOpen));
        window.OnCompleted(() => Remove(window));
        if (!promo.IsActiveTimeRange)
            EndWhenOpen().Forget();

        async Task EndWhenOpen()
        {
            while (ScreenController.Instance.InTransition)
                await 0f;
            await onEnd();
        }
    }

    /// <summary>Calls a method when the promotion ends. The newest subscriptions are called first, one after another.</summary>
    /// <param name="onEnd">The method to call. The promotion's results are shown only after its task has completed.</param>
    /// <returns>An action that ends the subscription.</returns>
    public Action Follow(Func<Task> onEnd)
    {
        _followers.Add((onEnd, onEnd));
        return () => Remove(onEnd);
    }

    /// <summary>Waits until the player has closed any screens with rewards. Then closes all screens above the given one and ends a running tutorial.</summary>
    /// <returns>False if the given screen has been closed in the meantime.</returns>
    public static async Task<bool> Uncover(UIScreen window)
    {
        var screens = ScreenController.Instance;
        while (IsOpen(window))
        {
            bool mustWait = IsPlayerOwed || screens.InTransition;
            if (mustWait)
            {
                // Waits for the next frame.
                await 0f;
                continue;
            }
            if (!TutorialSystem.active && screens.Peek() == window)
                return true;
            // The lock keeps the player from spending items on a promotion that is over.
            using (ScreenController.LockScreen())
            {
                TutorialSystem.Cancel();
                await screens.Uncover(window);
            }
            await 0f;
        }
        return false;
    }

    public static async Task Close(UIScreen window)
    {
        // A screen that is still opening can't be closed yet.
        while (ScreenController.Instance.InTransition)
            await 0f;
        while (await Uncover(window))
        {
            // A locked screen is still sending a request or playing an animation, so it is closed later.
            if (!window.Locked && !ScreenController.Instance.Locked)
                window.Close();
            await 0f;
        }
    }

    internal async Task Raise()
    {
        foreach (var (_, onEnd) in _followers.ToArray().Reverse())
            try
            {
                await onEnd();
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                // The remaining subscribers must be called even if one of them fails.
                Log.Exception(failure);
            }
    }

    static bool IsOpen(UIScreen window) => window is { opened: true, IsDestroyed: false };

    void Remove(object owner) => _followers.RemoveAll(follower => follower.Owner == owner);
}
