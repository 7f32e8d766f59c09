using Corvane.World;

namespace Corvane.Gui.Shell;

/// <summary>Animates what the player gets and spends. Rewards fly to the counters, which increase when they arrive. Spent items rise and fade out.</summary>
/// <remarks>
/// Counters subtract rewards while these are flying. So the profile must already contain the rewards, or <see cref="FakeStack.Fake"/> must have
/// added them to the counters.
/// <para>This file shows rewards from the world. DropSystem.Screens.cs shows those from screens, and DropSystem.Spending.cs what the player spends.</para>
/// </remarks>
public static partial class DropSystem
{
    /// <summary>The duration of a move, in seconds: that from the source, and the later one to the counter.</summary>
    internal const float Duration = .5f;

    /// <summary>The time between two icons from the same source, in seconds.</summary>
    const float Interval = .2f;

    /// <summary>The default time for which rewards stay at their source before they fly to the counters, in seconds.</summary>
    const float DefaultWait = 2;

    /// <summary>Whether rewards or spent items are being animated. Rewards that still wait at their source also count.</summary>
    public static bool Active => FlightState.Current.Flights.Locked;

    /// <summary>Shows rewards that come from a position in the world. They find their counters themselves.</summary>
    /// <param name="to">The source: the position at which the icons appear, in world units.</param>
    /// <param name="skipWaiting">Whether the icons fly to the counters immediately. If so, <paramref name="waitDelay"/> has no effect.</param>
    /// <param name="waitDelay">The time for which the icons wait beside the source before that, in seconds. A click sends them off earlier.</param>
    /// <param name="options">The appearance of the icons, or null for the default.</param>
    public static void Drop(
        IEnumerable<ItemStack> stacks, Vector3 to, bool skipWaiting = false, float waitDelay = DefaultWait, DropViewOptions? options = null) =>
        DropAsync(stacks, to, skipWaiting, waitDelay, options).Forget();

    /// <summary>Does the same as <c>Drop</c>, and completes when the last reward has reached its counter.</summary>
    public static Task DropAsync(
        IEnumerable<ItemStack> stacks, Vector3 to, bool skipWaiting = false, float waitDelay = DefaultWait, DropViewOptions? options = null)
    {
        var source = to;
        var state = FlightState.Current;
        state.Fan.Begin(source, areOthersVisible: Active);
        return Start(stacks, ShowReward);

        void MoveToSource(DropItemView icon) => icon.PlaceInWorld(source);
        Task FanOut(DropItemView icon) => icon.SceneMove(source + state.Fan.Next(), Vector3.UnitY * DropFan.Radius, Duration);
        Task ShowReward(ItemStack stack, int index)
        {
            var flight = new RewardFlight(stack, state.Layer, options ?? new());
            return flight.Run(delay: index * Interval, wait: skipWaiting ? null : waitDelay, MoveToSource, FanOut);
        }
    }

    /// <summary>Shows the rewards of a closing screen in the world, at the position where the screen has shown them.</summary>
    /// <param name="card">The component that has shown the rewards.</param>
    /// <inheritdoc cref="Drop(IEnumerable{ItemStack}, Vector3, bool, float, DropViewOptions)"/>
    public static void DropFrom(UIRect card, IEnumerable<ItemStack> stacks, float waitDelay = DefaultWait)
    {
        if (WorldController.Instance is { } world)
            Drop(stacks, world.ScreenToWorldPos(card.ScreenAt(.5f, .5f)), waitDelay: waitDelay);
    }

    public static Task WaitComplete() => Await.While(() => Active);

    /// <summary>Sends all waiting rewards to their counters and completes when they arrive. Call it before a scenario starts or another screen opens.</summary>
    public static async Task FinishFlights()
    {
        using var finishing = FlightState.Current.Finishing.Lock();
        await WaitComplete();
    }

    /// <summary>Returns how long the icons of <c>Drop</c> take to appear, or those of <c>Fly</c> to arrive, in seconds.</summary>
    public static float GetDropTime(int count) => (count - 1) * Interval + Duration;

    /// <summary>Makes an object grow and shrink once, to show that a reward has arrived.</summary>
    public static Tween GetPunchTween(SceneObject thing, float scale = 1) => thing.Punch(scale);

    internal static DropItemView CreateView(ItemStack stack, UIComponent canvas, DropViewOptions options) =>
        canvas.Object.AddChild(new DropItemView(stack, options));

    /// <summary>Runs an animation for each stack, and completes when the last one has ended.</summary>
    static async Task Start(IEnumerable<ItemStack> stacks, Func<ItemStack, int, Task> fly)
    {
        using var flight = FlightState.Current.Flights.Lock();
        // Some rewards are drawn at random while they are enumerated, so enumerate them only once.
        await Task.WhenAll(stacks.WithoutUselessExperience().Where(stack => stack.exists).ToArray().Select(fly));
    }
}
