namespace Corvane;

/// <summary>Waits until a module meets a condition. Remains completed even if the condition becomes false again.</summary>
sealed class ModulePredicateAwaitable<T>(Module<T>.Predicate predicate) : Awaitable where T : Module<T>
{
    Module<T>.Predicate? _predicate = predicate;
    Action? _continuation;

    public override bool IsCompleted => _predicate == null || _predicate(Module<T>.InstanceReadonly);

    public override void OnCompleted(Action continuation)
    {
        bool isFirst = _continuation == null;
        _continuation += continuation;
        if (isFirst)
            Module<T>.Changed += CheckCondition;
    }

    public override void Cancel(Action continuation)
    {
        _continuation -= continuation;
        if (_continuation == null)
            Module<T>.Changed -= CheckCondition;
    }

    void CheckCondition()
    {
        if (!IsCompleted)
            return;
        Module<T>.Changed -= CheckCondition;
        _predicate = null;
        Utils.Take(ref _continuation)?.Invoke();
    }
}
