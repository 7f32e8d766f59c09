namespace Corvane;

/// <summary>Makes numbers, durations, timestamps, requirements and conditions on modules awaitable, such as <c>await 0.5f</c>.</summary>
/// <remarks>Only for the main thread. To await a tween, use <see cref="Tween.Ended"/>. RequirementAwaiters.cs waits for single requirements.</remarks>
public static partial class Await
{
    /// <summary>Waits for some seconds, and at least until the next frame. Returns the length of the frame in which the wait ends.</summary>
    /// <remarks>The wait pauses while <see cref="Clock.Scale"/> is 0. This also applies to <c>await 0f</c>, but not to <see cref="Wait.NextFrame"/>.
    /// If the game restarts, a wait that isn't over before the scenes are unloaded never completes.</remarks>
    public static TimeAwaitable GetAwaiter(this float seconds) => new(seconds);

    /// <summary>Waits for whole seconds: <c>await 2</c> does the same as <c>await 2f</c>.</summary>
    public static TimeAwaitable GetAwaiter(this int seconds) => new(seconds);

    /// <summary>Waits for a duration of game time, which goes on while the game is paused.</summary>
    public static TimestampAwaitable GetAwaiter(this Duration duration) => new(Timestamp.Now + duration);

    /// <summary>Waits until a moment of game time. Completes at once if it has passed.</summary>
    public static TimestampAwaitable GetAwaiter(this Timestamp time) => new(time);

    /// <summary>Waits for several operations, one after another. Takes each from the sequence only when the previous one has completed.</summary>
    public static IAwaitable GetAwaiter(this IEnumerable<IAwaitable> awaitables) => new ListOfAwaitableAwaitable(awaitables);

    /// <summary>Waits until a module meets a condition. Checks it at once, and then whenever the module changes.</summary>
    public static IAwaitable GetAwaiter<T>(this Module<T>.Predicate predicate) where T : Module<T> =>
        predicate(Module<T>.InstanceReadonly) ? AlwaysAwaitable.Instance : new ModulePredicateAwaitable<T>(predicate);

    /// <summary>Waits until a requirement is met, and then for those that follow it in <see cref="Requirement.next"/>. Completes at once for null.</summary>
    public static IAwaitable GetAwaiter(this Requirement? requirement) => requirement switch
    {
        null => AlwaysAwaitable.Instance,
        { next: null } => GetSingleRequirementAwaiter(requirement),
        _ => new ListOfAwaitableAwaitable(GetRequirementsAwaitables(requirement)),
    };

    /// <summary>Waits until all requirements are met, including those that appear during the wait.</summary>
    public static IAwaitable GetAwaiter(this IHasPrerequisites prerequisites) => GetPrerequisitesAwaiter(prerequisites.GetRequirement);

    /// <inheritdoc cref="GetAwaiter(IHasPrerequisites)"/>
    public static IAwaitable GetAwaiter<T>(this IHasPrerequisites<T> prerequisites, T key) => GetPrerequisitesAwaiter(() => prerequisites.GetRequirement(key));

    /// <summary>Returns an awaitable that completes when <paramref name="callback"/> is called.</summary>
    public static IAwaitable Callback(out Action callback)
    {
        var awaitable = new CallbackAwaitable();
        callback = awaitable.Callback;
        return awaitable;
    }

    /// <summary>Returns an awaitable that completes when <paramref name="callback"/> is called. Its result is the value that the callback receives.</summary>
    public static IAwaitable<T> Callback<T>(out Action<T> callback)
    {
        var awaitable = new CallbackAwaitable<T>();
        callback = awaitable.Callback;
        return awaitable;
    }

    /// <summary>Waits while a condition is true, at most until the timeout. Checks the condition at once, then in each frame, except during pauses.</summary>
    /// <param name="timeout">The maximum time in seconds, without pauses. To find out whether it has run out, check the condition again.</param>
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

    /// <summary>Returns one awaitable for this requirement, and one for each that follows it.</summary>
    public static IEnumerable<IAwaitable> GetRequirementsAwaitables(Requirement? requirement)
    {
        for (; requirement is not null; requirement = requirement.next)
            yield return GetSingleRequirementAwaiter(requirement);
    }

    /// <param name="getUnmet">Returns the requirements that the player doesn't meet at the moment, or null if all are met.</param>
    static IAwaitable GetPrerequisitesAwaiter(Func<Requirement?> getUnmet) =>
        getUnmet() is { } first ? new ListOfAwaitableAwaitable(GetPrerequisitesAwaitables(first, getUnmet)) : AlwaysAwaitable.Instance;

    /// <summary>Returns one awaitable for each requirement, and then for new ones. Await each before you take the next, or this never ends.</summary>
    static IEnumerable<IAwaitable> GetPrerequisitesAwaitables(Requirement first, Func<Requirement?> getUnmet)
    {
        for (Requirement? chain = first; chain is not null; chain = getUnmet())
            foreach (var awaitable in GetRequirementsAwaitables(chain))
                yield return awaitable;
    }
}
