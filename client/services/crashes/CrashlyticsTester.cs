namespace Corvane.Services;

/// <summary>Throws an exception about once per second, so that developers can see how errors are reported.</summary>
public sealed class CrashlyticsTester : Component, IUpdate
{
    const int QuietFrames = 60;

    int _updatesBeforeException;

    public void Update()
    {
        _updatesBeforeException--;
        if (_updatesBeforeException >= 0)
            return;
        _updatesBeforeException = QuietFrames;
        throw new InvalidOperationException("test exception please ignore");
    }
}
