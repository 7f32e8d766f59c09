using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Quits the app normally when the system shuts down or the terminal is closed. A second signal ends the process immediately.</summary>
sealed class EndSignals : IDisposable
{
    readonly PosixSignalRegistration[] _registrations;
    volatile bool _isAsked;

    public EndSignals() =>
        _registrations = Array.ConvertAll(
            (PosixSignal[])[PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP],
            signal => PosixSignalRegistration.Create(signal, Quit));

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
