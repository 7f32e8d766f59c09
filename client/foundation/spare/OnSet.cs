namespace Corvane;

/// <summary>A value that calls an action at each assignment, even if the value stays the same.</summary>
public struct OnSet<TValue>(TValue targetValue, Action onSet)
{
    TValue _targetValue = targetValue;

    public TValue Value
    {
        readonly get => _targetValue;
        set
        {
            _targetValue = value;
            onSet();
        }
    }

    public static implicit operator TValue(OnSet<TValue> holder) => holder.Value;
}
