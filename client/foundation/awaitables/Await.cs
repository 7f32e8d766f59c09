namespace Corvane;

/// <summary>
/// Makes everything awaitable that the client waits for: <c>await 0.5f</c> for seconds of the frame clock, a
/// <see cref="Duration"/> or <see cref="Timestamp"/> of game time, a condition on a module, requirements.
/// </summary>
/// <remarks>For the main thread. Of a tween await <see cref="Tween.Ended"/>. Waits on modules ask only when the module reports a change.</remarks>
public static partial class Await
{
    /// <summary>Always ends in a later frame; gives the length of that frame.</summary>
    /// <remarks>
    /// Belongs to the run of the game, also as <c>await 0f</c>: it ends with it, and stands still while the game is frozen.
    /// <see cref="Wait.NextFrame"/> goes on in both cases.
    /// </remarks>
    public static TimeAwaitable GetAwaiter(this float seconds) => new(seconds);

    /// <inheritdoc cref="GetAwaiter(float)"/>
    public static TimeAwaitable GetAwaiter(this int seconds) => new(seconds);

    public static TimestampAwaitable GetAwaiter(this Duration duration) => new(Timestamp.Now + duration);

    public static TimestampAwaitable GetAwaiter(this Timestamp time) => new(time);

    /// <summary>One after another.</summary>
    public static IAwaitable GetAwaiter(this IEnumerable<IAwaitable> awaitables) => new ListOfAwaitableAwaitable(awaitables);

    /// <summary>Until the module passes the test.</summary>
    public static IAwaitable GetAwaiter<T>(this Module<T>.Predicate predicate) where T : Module<T> =>
        predicate(Module<T>.InstanceReadonly) ? AlwaysAwaitable.Instance : new ModulePredicateAwaitable<T>(predicate);

    /// <summary>Until every requirement of the chain is met, one after another. No requirement is met at once.</summary>
    public static IAwaitable GetAwaiter(this Requirement? requirement)
    {
        if (requirement is null)
            return AlwaysAwaitable.Instance;
        return requirement.next is null ? GetSingleRequirementAwaiter(requirement) : new ListOfAwaitableAwaitable(GetRequirementsAwaitables(requirement));
    }

    /// <summary>Until nothing stands in the way any more, also nothing that came up during the wait.</summary>
    public static IAwaitable GetAwaiter(this IHasPrerequisites prerequisites) => GetPrerequisitesAwaiter(prerequisites.GetRequirement);

    /// <inheritdoc cref="GetAwaiter(IHasPrerequisites)"/>
    public static IAwaitable GetAwaiter<T>(this IHasPrerequisites<T> prerequisites, T key) =>
        GetPrerequisitesAwaiter(() => prerequisites.GetRequirement(key));

    /// <summary>Ends when somebody calls <paramref name="callback"/>.</summary>
    public static IAwaitable Callback(out Action callback)
    {
        var awaitable = new CallbackAwaitable();
        callback = awaitable.Callback;
        return awaitable;
    }

    /// <summary>Ends with what somebody gives to <paramref name="callback"/>.</summary>
    public static IAwaitable<T> Callback<T>(out Action<T> callback)
    {
        var awaitable = new CallbackAwaitable<T>();
        callback = awaitable.Callback;
        return awaitable;
    }

    /// <summary>Asks at once and then every frame, until the condition no longer holds or the time is up.</summary>
    /// <param name="timeout">Seconds of the frame clock.</param>
    public static async Task While(Func<bool> condition, float timeout)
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

    /// <summary>When a chain is used up, something else may stand in the way by now.</summary>
    static IEnumerable<IAwaitable> GetPrerequisitesAwaitables(Requirement first, Func<Requirement?> ask)
    {
        for (Requirement? chain = first; chain is not null; chain = ask())
            foreach (var awaitable in GetRequirementsAwaitables(chain))
                yield return awaitable;
    }
}
