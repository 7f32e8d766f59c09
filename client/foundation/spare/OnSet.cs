namespace Corvane;

/// <summary>A value that tells its owner of every assignment, also of the same value.</summary>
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
