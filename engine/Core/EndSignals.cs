using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A system that shuts down, or a terminal that is closed, ends the app as its window does: nothing is cut short. Asked twice, it ends at once.</summary>
sealed class EndSignals : IDisposable
{
    readonly PosixSignalRegistration[] _registrations;
    volatile bool _isAsked;

    public EndSignals() =>
        _registrations = Array.ConvertAll((PosixSignal[])[PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP], signal => PosixSignalRegistration.Create(signal, Quit));

    public void Dispose()
    {
        foreach (var registration in _registrations)
            registration.Dispose();
    }

    void Quit(PosixSignalContext signal)
    {
        signal.Cancel = !_isAsked;
        _isAsked = true;
        App.Post(() => App.Quit());
    }
}
