namespace Corvane.Services;

/// <summary>Fails in its first frame, and again after every sixty quiet ones, so that developers see what becomes of a failure.</summary>
public sealed class CrashlyticsTester : Component, IUpdate
{
    const int QuietFrames = 60;

    int _updatesBeforeException;

    public void Update()
    {
        if (--_updatesBeforeException >= 0)
            return;
        _updatesBeforeException = QuietFrames;
        throw new InvalidOperationException("test exception please ignore");
    }
}
