using Corvane.Gui;

namespace Corvane.Events;

/// <summary>Closes the screens of a promotion when its time is up. The main screens of some events stay open to show the results.</summary>
/// <remarks>To subscribe, add one line to the <c>Setup</c> of a screen: <c>promo.Ended.Follow(this);</c></remarks>
public sealed class PromoEnd(PromoBehaviour promo)
{
    /// <summary>The methods to call at the end. If a method belongs to a screen, its subscription ends when the screen closes.</summary>
    readonly List<(UIScreen? Screen, Func<Task> OnEnd)> _followers = [];

    /// <summary>Closes a screen and all screens above it when the promotion ends.</summary>
    public void Follow(UIScreen screen) => Follow(screen, () => ForcedClosing.Close(screen));

    /// <summary>Calls a method of a screen when the promotion ends, but not before the screen has opened.</summary>
    /// <param name="onEnd">Should first call <see cref="ForcedClosing.Uncover"/>. May be called twice if the promotion ends while the screen opens.</param>
    public void Follow(UIScreen screen, Func<Task> onEnd)
    {
        // Setup may run again while the screen is open. The new subscription then replaces the old one.
        Unfollow();
        _followers.Add((screen, EndWhenOpen));
        screen.OnCompleted(Unfollow);
        // Raise may still follow. It then calls the method again, so that the promotion's results wait for this screen, too.
        if (!promo.IsActiveTimeRange)
            EndWhenOpen().Forget();

        void Unfollow() => _followers.RemoveAll(follower => follower.Screen == screen);

        async Task EndWhenOpen()
        {
            await Await.While(() => ScreenController.Instance.InTransition);
            await onEnd();
        }
    }

    /// <summary>Calls a method when the promotion ends, for something that isn't a screen. Returns an action that ends the subscription.</summary>
    public Action Follow(Func<Task> onEnd)
    {
        _followers.Add((null, onEnd));
        return () => _followers.Remove((null, onEnd));
    }

    /// <summary>Calls the subscribed methods one after another. The promotion does this when its time is up.</summary>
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
}
