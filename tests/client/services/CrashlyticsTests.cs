/*
 * Tests FirebaseWrapper together with CrashlyticsController, on top of a service whose
 * availability check the test completes itself. The service records exceptions and log lines, but
 * throws whenever it gets a custom key or an exception. One test expects these failures to return
 * to the service as log lines, the other expects that nothing arrives after a failed check.
 */
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Tests a crash service that works only after it has checked whether it is available on the device.</summary>
public sealed class CrashlyticsTests : IDisposable
{
    readonly TestApp _app;
    readonly Service _service = new();

    public CrashlyticsTests()
    {
        GameProcess.Prepare();
        _app = TestApp.Start(new() { Draws = false });
        FirebaseWrapper.Init(new CrashlyticsController(_service));
    }

    public void Dispose()
    {
        FirebaseWrapper.Init(new FakeCrashController());
        _app.Dispose();
    }

    [Fact]
    public void ServiceFailureIsLoggedAsAWarning()
    {
        FirebaseWrapper.SetLevel(7);
        FirebaseWrapper.Exception(new InvalidOperationException("Hay"));
        // The level and the exception have to wait for the check, and must not get lost meanwhile.
        Assert.Empty(_service.Reports);
        // The check completes on another thread.
        ThreadPool.QueueUserWorkItem(_ => _service.Check.SetResult(CrashlyticsController.Available));
        _app.Until(() => _service.Reports.Count > 0);
        Assert.Equal("Hay", Assert.Single(_service.Reports));
        // The service's Log method doesn't throw, so the wrapper's messages about the two failures
        // can still reach it. Both end with the text of the IOException.
        Assert.Contains(_service.Lines, line => line == "FirebaseWrapper couldn't set custom key (key=Level, value=7).\nException: Full");
        Assert.Contains(_service.Lines, line => line == "FirebaseWrapper caught exception while trying to log exception. Full");
    }

    [Fact]
    public void ServiceWithoutItsDependenciesReceivesNothing()
    {
        FirebaseWrapper.Exception(new InvalidOperationException("Hay"));
        // Any result other than Available will do here. The frames that follow run inside
        // ExpectErrors, since an error in the log is part of this case.
        _service.Check.SetResult("UnavailableUpdating");
        _app.ExpectErrors(() => _app.Frames(2));
        Assert.Empty(_service.Reports);
        Assert.Empty(_service.Lines);
    }

    sealed class Service : ICrashlyticsService
    {
        public TaskCompletionSource<string> Check { get; } = new();
        public List<string> Reports { get; } = [];
        public List<string> Lines { get; } = [];
        public string ProjectId => "corvane";
        public string AppId => "1";

        public void SetDebugLog() { }
        public Task<string> CheckAndFixDependencies() => Check.Task;
        public void SetUserId(string id) { }
        public void SetCustomKey(string key, string value) => throw new IOException("Full");
        public void SetCollectionEnabled(bool on) { }
        public void Log(string message) => Lines.Add(message);

        public void LogException(Exception exception)
        {
            // Stored before the throw, so the test can see that the exception arrived although the
            // call fails.
            Reports.Add(exception.Message);
            throw new IOException("Full");
        }
    }
}
