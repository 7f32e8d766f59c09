namespace Corvane;

/// <summary>Static state that is created anew for each run of the game. Code of an old run that still holds the old value can't affect the new run.</summary>
/// <param name="create">Creates the value when the run first needs it.</param>
/// <param name="end">Called with the value when the run ends.</param>
public sealed class PerRun<T>(Func<T> create, Action<T>? end = null) where T : class
{
    T? _value;

    public T Value => _value ?? Create();

    T Create()
    {
        var value = _value = create();
        GameRun.Current.Own(() =>
        {
            _value = null;
            end?.Invoke(value);
        });
        return value;
    }
}
