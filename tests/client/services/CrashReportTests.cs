/*
 * Tests how FirebaseWrapper hands sessions, exceptions and log lines to a crash service that
 * becomes ready late or not at all. The nested service writes each call it receives as a text into
 * Told, and a test decides through Ready when and how its start ends. The wrapper is static, so
 * the constructor installs this service and Dispose puts a fake one in its place before the app
 * closes.
 */
using Engine.Testing;

namespace Corvane.Client.Tests;

public sealed class CrashReportTests : IDisposable
{
    readonly TestApp _app;
    readonly Service _service = new();

    public CrashReportTests()
    {
        GameProcess.Prepare();
        _app = TestApp.Start(new() { Draws = false });
        FirebaseWrapper.Init(_service);
    }

    public void Dispose()
    {
        FirebaseWrapper.Init(new FakeCrashController());
        _app.Dispose();
    }

    [Fact]
    public void EarlyReportsAreSentLaterInTheirOrder()
    {
        FirebaseWrapper.SetSession("first");
        // This exception is missing from the expected list below, so the wrapper has to drop it,
        // not just hold it back like the other calls.
        FirebaseWrapper.Exception(new UnexpectedDisconnectException());
        FirebaseWrapper.Desync("Farm");
        FirebaseWrapper.SetSession("second");
        Assert.Empty(_service.Told);
        _service.Ready.SetResult(true);
        _app.Frames(2);
        // The text after InGameTime is cut off, so that the comparison covers its place in the
        // order but not its value.
        Assert.Equal(["Session first", "Desync ", "InGameTime", "DesyncException Farm", "Session second"],
            _service.Told.Select(told => told.StartsWith("InGameTime") ? "InGameTime" : told));
    }

    [Fact]
    public void ServiceThatCantStartReceivesNothing()
    {
        _service.Ready.SetResult(false);
        FirebaseWrapper.Exception(new InvalidOperationException());
        FirebaseWrapper.Log("A line");
        _app.Frames(2);
        Assert.Empty(_service.Told);
    }

    /// <summary>The crash service gets every line of the game's log, except those that it logs itself while it receives another one.</summary>
    [Fact]
    public void LongLinesAreShortenedAndServiceFailuresArentReported()
    {
        _service.Ready.SetResult(true);
        // Of these 8193 characters, the first and last 4096 must survive, and only the hyphen
        // between them gives way to the marker.
        Log.Info(new string('a', 4096) + "-" + new string('z', 4096));
        Assert.Equal(["Line " + new string('a', 4096) + "\n<SKIP>\n" + new string('z', 4096)], _service.Told);
        _service.Fails = true;
        Log.Info("Another line");
        Assert.Equal("Line Another line", _service.Told[^1]);
        // The second line is recorded before the service fails. A third entry would mean that its
        // warning or its exception had come back to it.
        Assert.Equal(2, _service.Told.Count);
    }

    sealed class Service : ICrashController
    {
        public TaskCompletionSource<bool> Ready { get; } = new();
        public List<string> Told { get; } = [];
        public bool Fails { get; set; }

        public void Init() { }
        public Task<bool> WaitForInit() => Ready.Task;
        public void SetUserId(string id) => Told.Add($"User {id}");
        public void SetCustomKey(string key, string value) => Told.Add($"{key} {value}");
        public void SetCollectionEnabled(bool on) => Told.Add($"Collects {on}");
        public void LogException(Exception exception) => Told.Add($"{exception.GetType().Name} {exception.Message}");

        public void Log(string message)
        {
            Told.Add($"Line {message}");
            if (!Fails)
                return;
            // Needs the namespace, because the plain name Log means this method here.
            Engine.Log.Warning("The service is full");
            throw new InvalidOperationException("The service is full");
        }
    }
}
