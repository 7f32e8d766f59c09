namespace Engine;

/// <summary>What a component must clean up when it is disabled or destroyed. Created only when needed, since most components own nothing.</summary>
sealed class ComponentCleanup
{
    CancellationTokenSource? _lifetime;

    public List<Action> UntilDestroyed { get; } = [];
    public List<Action> UntilDisabled { get; } = [];

    /// <summary>The subscriptions that begin whenever the component is enabled. Each returns the action that ends it.</summary>
    public List<Func<Action>> Subscriptions { get; } = [];

    public List<RunningRoutine> Routines { get; } = [];
    public CancellationToken Lifetime => (_lifetime ??= new()).Token;

    public void StopRoutines()
    {
        // A foreach loop would throw, because each routine removes itself from the list, and its last steps may stop other routines.
        while (Routines.Count > 0)
            Routines[^1].Stop();
    }

    public void BeginWhileEnabled(Component owner)
    {
        foreach (var follow in Subscriptions)
            owner.OwnWhileEnabled(follow());
    }

    public void EndWhileEnabled(Component owner)
    {
        StopRoutines();
        UndoAll(UntilDisabled, owner);
    }

    public void EndAll(Component owner)
    {
        if (_lifetime != null)
            Guard.Run(_lifetime.Cancel, owner);
        EndWhileEnabled(owner);
        UndoAll(UntilDestroyed, owner);
    }

    static void UndoAll(List<Action> undos, Component owner)
    {
        while (undos.Count > 0)
        {
            var undo = undos[^1];
            undos.RemoveAt(undos.Count - 1);
            Guard.Run(undo, owner);
        }
    }
}
