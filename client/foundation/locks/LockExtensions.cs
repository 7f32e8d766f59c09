namespace Corvane;

/// <summary>Prevents double clicks from doing something twice.</summary>
public static class LockExtensions
{
    /// <summary>Ignores clicks briefly. Call it when the content changes without a new window, so that a double click doesn't press the new content.</summary>
    public static async Task IgnoreSecondClick(this ILockable clicked, float seconds = ClickTimes.Second)
    {
        using (clicked.Lock())
            await Wait.RealSeconds(seconds);
    }

    /// <summary>Runs a payment and ignores clicks until it ends, and shortly afterwards, since the next price often appears at the same position.</summary>
    /// <param name="clicked">The object that ignores clicks. If it is already locked, nothing happens.</param>
    /// <param name="pay">Pays, and returns whether something was paid.</param>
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
