namespace Corvane;

/// <summary>Quick clicks do only what the first of them was meant for.</summary>
public static class LockExtensions
{
    /// <summary>For what changes without a new window: a click on what was there before mustn't press what now lies under the pointer.</summary>
    public static async Task IgnoreSecondClick(this ILockable clicked)
    {
        using (clicked.Lock())
            await Wait.RealSeconds(ClickDelay.SecondClickTime);
    }

    /// <summary>Lets the player pay for one thing at a time. The next price often stands where the last one was, and quick clicks aren't meant for it.</summary>
    /// <param name="clicked">What takes no clicks meanwhile.</param>
    /// <param name="pay">Tells whether something was paid.</param>
    public static async Task<bool> PayOnce(this ILockable clicked, Func<Task<bool>> pay)
    {
        if (clicked.Locked)
            return false;
        using var busy = clicked.Lock();
        bool isPaid = await pay();
        if (isPaid)
            await clicked.IgnoreSecondClick();
        return isPaid;
    }
}
