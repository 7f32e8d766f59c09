using Corvane.Gui;
using Corvane.Services;
using Corvane.Story;

namespace Corvane.Events;

/// <summary>Closes screens without a click of the player, for example because an event is over.</summary>
static class ForcedClosing
{
    /// <summary>Whether screens can close now. False while the player is looking at a reward, or waiting for the store to confirm a purchase.</summary>
    static bool CanClose =>
        !ScreenController.Instance.InTransition && !ScreenController.Instance.HasInStack<IRewardScreen>() && !IAPManager.Instance.IsWaitForPurchaseResult;

    /// <summary>Closes a screen and all screens above it.</summary>
    public static async Task Close(UIScreen screen)
    {
        // The screen may still be opening.
        await Await.While(() => ScreenController.Instance.InTransition);
        while (true)
        {
            bool isOpen = await Uncover(screen);
            if (!isOpen)
                return;
            // A locked screen is still sending a request or playing an animation.
            if (!screen.Locked && !ScreenController.Instance.Locked)
                screen.Close();
            await 0f;
        }
    }

    /// <summary>Closes all screens above this one, and ends a running tutorial. Returns false if this screen itself has closed in the meantime.</summary>
    public static async Task<bool> Uncover(UIScreen screen)
    {
        while (screen is { opened: true, IsDestroyed: false })
        {
            bool isUncovered = !TutorialSystem.active && ScreenController.Instance.Peek() == screen;
            if (CanClose && isUncovered)
                return true;
            if (CanClose)
            {
                // The lock keeps the player from spending items on a promotion that is over.
                using var busy = ScreenController.LockScreen();
                TutorialSystem.Cancel();
                await ScreenController.Instance.Uncover(screen);
            }
            // The next frame checks everything again: another screen may have opened, and a tutorial can't be cancelled between two steps.
            await 0f;
        }
        return false;
    }
}
