namespace Corvane;

/// <summary>Waits until a module meets a condition. After resuming the waiting code, remains completed even if the condition becomes false.</summary>
sealed class ModulePredicateAwaitable<T>(Module<T>.Predicate predicate) : OnDemandAwaitable where T : Module<T>
{
    Module<T>.Predicate? _predicate = predicate;

    public override bool IsCompleted => _predicate == null || _predicate(Module<T>.InstanceReadonly);

    protected override void Start() => Module<T>.Changed += CheckCondition;

    protected override void Stop() => Module<T>.Changed -= CheckCondition;

    void CheckCondition()
    {
        if (!IsCompleted)
            return;
        _predicate = null;
        Finish();
    }
}
