namespace Corvane;

/// <summary>Static state of which each run of the game begins with a new one. Who still holds that of an old run changes nothing in the next.</summary>
/// <param name="create">Called when the run first needs it.</param>
/// <param name="end">Called with it when the run ends.</param>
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
