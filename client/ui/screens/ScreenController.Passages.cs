namespace Corvane.Gui;

// The way from one screen to another. In between the main screen lies open, and a hand that clicks on would lead the player somewhere else.
public sealed partial class ScreenController
{
    readonly List<Passage> _passages = [];

    /// <summary>The player is being led somewhere, and nothing else shall open on the way.</summary>
    public bool IsUnderWay => _passages.Exists(passage => passage.Locked);

    /// <inheritdoc cref="LeaveFor{T}"/>
    public static Task LeaveFor(Func<Task> next) => LeaveFor(async () =>
    {
        await next();
        return true;
    });

    /// <summary>Closes all screens for something else, and keeps the player's clicks from all that comes into sight before it is there. What they have just got they look at first.</summary>
    /// <param name="next">Opens a screen, moves the camera, plays a scene. It may take as long as it likes: clicks count again when it ends, or as soon as anything in it waits for the player.</param>
    public static async Task<T> LeaveFor<T>(Func<Task<T>> next)
    {
        var screens = Instance;
        using var passage = new Passage(screens);
        await screens.CloseAbove(null, [.. screens._stack], passage);
        screens.CheckAlive();
        passage.Begin();
        return await next();
    }

    /// <summary>Closes a screen for the game, with all that the player has opened over it meanwhile. What they have just got they look at first.</summary>
    /// <returns>Ends when it is gone.</returns>
    public async Task Dismiss(UIScreen screen)
    {
        while (HasInStack(screen))
        {
            using var passage = new Passage(this);
            await CloseAbove(screen, [.. _stack[..(_stack.IndexOf(screen) + 1)]], passage);
            await PopScreen(screen);
        }
    }

    /// <summary>Something waits for the player, who can go on from here.</summary>
    public void Arrive() => _passages.ForEach(passage => passage.Pause());

    /// <param name="screen">Null for the lowest.</param>
    /// <param name="known">May close, whatever they are.</param>
    /// <param name="passage">Pauses while the player looks at something.</param>
    async Task CloseAbove(UIScreen? screen, UIScreen[] known, Passage passage)
    {
        while (await Queue(TryClose) is { } gift)
        {
            passage.Pause();
            await gift;
            passage.Begin();
        }

        async Task<UIScreen?> TryClose()
        {
            var gift = _stack.Find(open => open is IRewardScreen && !known.Contains(open));
            if (gift == null && (screen ?? _stack.FirstOrDefault()) is { } target && HasInStack(target))
                await PopScreenToImp(target);
            return gift;
        }
    }

    sealed class Passage : IDisposable
    {
        readonly ScreenController _screens;
        LockInstance? _lock;

        public Passage(ScreenController screens)
        {
            _screens = screens;
            _screens._passages.Add(this);
            Begin();
        }

        public bool Locked => _lock != null;

        public void Begin() => _lock ??= _screens.Lock();

        public void Pause()
        {
            _lock?.Dispose();
            _lock = null;
        }

        public void Dispose()
        {
            _screens._passages.Remove(this);
            Pause();
        }
    }
}
