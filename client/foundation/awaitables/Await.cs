namespace Corvane;

/// <summary>Makes numbers, durations, timestamps, requirements and conditions on modules awaitable.</summary>
/// <remarks>
/// <c>await 0.5f</c> waits for half a second of the frame clock, <see cref="Duration"/> and <see cref="Timestamp"/> for game time.
/// Only for the main thread. To await a tween, use <see cref="Tween.Ended"/>. Conditions on a module are checked only when the module changes.
/// </remarks>
public static partial class Await
{
    /// <summary>Waits for some seconds, and at least until the next frame. Returns the length of the frame in which the wait ends.</summary>
    /// <remarks>
    /// The wait pauses while <see cref="Clock.Scale"/> is 0. This also applies to <c>await 0f</c>, but not to <see cref="Wait.NextFrame"/>.
    /// If the game restarts, a wait that isn't over before the scenes are unloaded never completes.
    /// </remarks>
    public static TimeAwaitable GetAwaiter(this float seconds) => new(seconds);

    /// <inheritdoc cref="GetAwaiter(float)"/>
    public static TimeAwaitable GetAwaiter(this int seconds) => new(seconds);

    public static TimestampAwaitable GetAwaiter(this Duration duration) => new(Timestamp.Now + duration);

    public static TimestampAwaitable GetAwaiter(this Timestamp time) => new(time);

    /// <summary>Waits for several operations, one after another.</summary>
    public static IAwaitable GetAwaiter(this IEnumerable<IAwaitable> awaitables) => new ListOfAwaitableAwaitable(awaitables);

    public static IAwaitable GetAwaiter<T>(this Module<T>.Predicate predicate) where T : Module<T> =>
        predicate(Module<T>.InstanceReadonly) ? AlwaysAwaitable.Instance : new ModulePredicateAwaitable<T>(predicate);

    /// <summary>Waits until a requirement is met, and then for those that follow it in <see cref="Requirement.next"/>. Completes at once for null.</summary>
    public static IAwaitable GetAwaiter(this Requirement? requirement)
    {
        if (requirement is null)
            return AlwaysAwaitable.Instance;
        return requirement.next is null ? GetSingleRequirementAwaiter(requirement) : new ListOfAwaitableAwaitable(GetRequirementsAwaitables(requirement));
    }

    /// <summary>Waits until all requirements are met, including those that appear during the wait.</summary>
    public static IAwaitable GetAwaiter(this IHasPrerequisites prerequisites) => GetPrerequisitesAwaiter(prerequisites.GetRequirement);

    /// <inheritdoc cref="GetAwaiter(IHasPrerequisites)"/>
    public static IAwaitable GetAwaiter<T>(this IHasPrerequisites<T> prerequisites, T key) =>
        GetPrerequisitesAwaiter(() => prerequisites.GetRequirement(key));

    /// <summary>Returns an awaitable that completes when <paramref name="callback"/> is called.</summary>
    public static IAwaitable Callback(out Action callback)
    {
        var awaitable = new CallbackAwaitable();
        callback = awaitable.Callback;
        return awaitable;
    }

    public static IAwaitable<T> Callback<T>(out Action<T> callback)
    {
        var awaitable = new CallbackAwaitable<T>();
        callback = awaitable.Callback;
        return awaitable;
    }

    /// <summary>Waits while a condition is true, but no longer than the timeout. Checks the condition immediately and then in every frame.</summary>
    /// <param name="timeout">The maximum time in seconds of the frame clock.</param>
    public static async Task While(Func<bool> condition, float timeout = float.PositiveInfinity)
    {
        double end = App.Clock.ScaledNow + timeout;
        while (condition())
        {
            await 0f;
            if (App.Clock.ScaledNow >= end)
                return;
        }
    }

    public static IEnumerable<IAwaitable> GetRequirementsAwaitables(Requirement? requirement)
    {
        for (; requirement is not null; requirement = requirement.next)
            yield return GetSingleRequirementAwaiter(requirement);
    }

    static IAwaitable GetPrerequisitesAwaiter(Func<Requirement?> ask) =>
        ask() is { } first ? new ListOfAwaitableAwaitable(GetPrerequisitesAwaitables(first, ask)) : AlwaysAwaitable.Instance;

    /// <summary>Returns one awaitable for each requirement. After the last one, calls <paramref name="ask"/>, because new ones may have appeared.</summary>
    static IEnumerable<IAwaitable> GetPrerequisitesAwaitables(Requirement first, Func<Requirement?> ask)
    {
        for (Requirement? chain = first; chain is not null; chain = ask())
            foreach (var awaitable in GetRequirementsAwaitables(chain))
                yield return awaitable;
    }
}
