using Corvane.Gui;
using Corvane.Services;
using Corvane.Story;

namespace Corvane.Events;

/// <summary>Closes the screens of a promotion when its time is up. The promotion's results are shown only after that.</summary>
/// <remarks>To subscribe, add one line to the <c>Setup</c> of a screen: <c>promo.Ended.Follow(this);</c></remarks>
public sealed class PromoEnd(PromoBehaviour promo)
{
    /// <summary>The methods to call at the end. The owner identifies the subscription: a screen or, without one, the method itself.</summary>
    readonly List<(object Owner, Func<Task> OnEnd)> _followers = [];

    /// <summary>Whether the player is looking at a reward or waiting for the store to confirm a purchase. Meanwhile, no screen may close.</summary>
    static bool IsReceiving => IAPManager.Instance.IsWaitForPurchaseResult || ScreenController.Instance.HasInStack<IRewardScreen>();

    /// <summary>Closes a screen and all screens above it when the promotion ends.</summary>
    public void Follow(UIScreen window) => Follow(window, () => Close(window));

    /// <summary>Calls a method when the promotion ends. If it is already over, calls the method as soon as the screen has opened.</summary>
    /// <param name="window">The screen. The subscription ends when the screen closes.</param>
    /// <param name="onEnd">The method to call. It should first close the screens above <paramref name="window"/> with <see cref="Uncover"/>.</param>
    public void Follow(UIScreen window, Func<Task> onEnd)
    {
        // Setup may run again while the screen is open. The new subscription then replaces the old one.
        Remove(window);
        _followers.Add((window, EndWhenOpen));
        window.OnCompleted(() => Remove(window));
        // Raise may still follow. It then calls the method again, so that the promotion's results wait for this screen, too.
        if (!promo.IsActiveTimeRange)
            EndWhenOpen().Forget();

        async Task EndWhenOpen()
        {
            // Checks in each frame whether screens are still opening or closing. This one can't be closed before it is open.
            await Await.While(() => ScreenController.Instance.InTransition);
            await onEnd();
        }
    }

    /// <summary>Calls a method when the promotion ends, for something that isn't a screen.</summary>
    /// <returns>An action that ends the subscription.</returns>
    public Action Follow(Func<Task> onEnd)
    {
        _followers.Add((onEnd, onEnd));
        return () => Remove(onEnd);
    }

    /// <summary>Calls the subscribed methods one after another. The promotion does this when its time is up, and then shows its results.</summary>
    internal async Task Raise()
    {
        // The newest subscription comes first, because its screen is on top.
        foreach (var (_, onEnd) in _followers.ToArray().Reverse())
            try
            {
                await onEnd();
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                // The remaining methods must be called even if one of them fails.
                Log.Exception(failure);
            }
    }

    /// <summary>Closes a screen and all screens above it, when <see cref="Uncover"/> allows it. Also for screens that don't belong to a promotion.</summary>
    public static async Task Close(UIScreen window)
    {
        await Await.While(() => ScreenController.Instance.InTransition);
        while (await Uncover(window))
        {
            // A locked screen is still sending a request or playing an animation, so it is closed later.
            if (!window.Locked && !ScreenController.Instance.Locked)
                window.Close();
            await 0f;
        }
    }

    /// <summary>Closes all screens above the given one and ends a running tutorial. First waits until the player has closed any screens with rewards.</summary>
    /// <returns>False if the given screen has been closed in the meantime.</returns>
    public static async Task<bool> Uncover(UIScreen window)
    {
        var screens = ScreenController.Instance;
        while (window is { opened: true, IsDestroyed: false })
        {
            bool canClose = !IsReceiving && !screens.InTransition;
            if (canClose && !TutorialSystem.active && screens.Peek() == window)
                return true;
            if (canClose)
            {
                // The lock keeps the player from spending items on a promotion that is over.
                using var busy = ScreenController.LockScreen();
                TutorialSystem.Cancel();
                await screens.Uncover(window);
            }
            // Checks everything again in the next frame. A tutorial can't be cancelled between two steps, and another screen may have opened.
            await 0f;
        }
        return false;
    }

    void Remove(object owner) => _followers.RemoveAll(follower => follower.Owner == owner);
}
