/*
 * Runs App.Run from start to exit and checks its exit code, its log and what it leaves in the data
 * folder. A hint chooses SDL's video driver and has to be set before the run. Each test has its
 * own temporary data folder and collects log entries through Keep.
 */
using static SDL.SDL3;

namespace Engine.Tests;

/// <summary>Checks the main loop in real time, as the game runs it.</summary>
public sealed class AppRunTests : IDisposable
{
    readonly AppOptions _options = new() { Title = "Test", DataFolder = Directory.CreateTempSubdirectory("engine-test-").FullName };
    readonly List<LogEntry> _log = [];

    public AppRunTests() => Log.Written += Keep;

    public void Dispose()
    {
        // The event is static and outlives the test, so it would otherwise keep this object and go
        // on filling its list.
        Log.Written -= Keep;
        Directory.Delete(_options.DataFolder, recursive: true);
    }

    [Fact]
    public void AppWithoutADisplayLogsThatAndEnds()
    {
        // No driver has this name, so no display is found. The start function must not be called:
        // its exception would log "started" instead.
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "none"u8);
        Assert.Equal(1, App.Run(_options, () => throw new InvalidDataException("started")));
        Assert.Contains("no display", Assert.Single(_log, entry => entry.Level >= LogLevel.Error).Message);
    }

    [Fact]
    public void AppRunsUntilItQuitsAndReportsThatOnce()
    {
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        int quits = 0;
        int frames = 0;
        Assert.Equal(7, App.Run(_options, async () =>
        {
            App.Quitting.Follow(() => App.Platform.Settings.Set("quits", ++quits));
            App.Window.FrameRateLimit = 100;
            await Wait.RealSeconds(.2f);
            frames = App.Clock.Frame;
            App.Quit(7);
            // The second call must change neither the exit code nor the number of Quitting events.
            App.Quit(8);
        }));
        // Reading the file with new Settings shows that a value set while quitting is still saved.
        Assert.Equal((1, 1), (quits, new Settings(Path.Combine(_options.DataFolder, "settings.json")).GetInt("quits")));
        // At 100 frames per second, .2 seconds allow about 20 frames. Far more would mean that the
        // limit is ignored, while a slow computer may reach fewer.
        Assert.InRange(frames, 1, 25);
        Assert.DoesNotContain(_log, entry => entry.Level >= LogLevel.Error);
    }

    [Fact]
    public void FullScreenIsRememberedForTheNextStart()
    {
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        // The rounds share one data folder, so each must start with the state that the previous
        // one left: false, then true, then false.
        foreach (bool before in (bool[])[false, true, false])
        {
            var told = new List<bool>();
            App.Run(_options, async () =>
            {
                await Wait.NextFrame;
                told.Add(App.Window.FullScreen);
                App.Window.FullScreenChanged.Follow(() => told.Add(App.Window.FullScreen));
                App.Window.FullScreen = !before;
                App.Quit();
            });
            Assert.Equal([before, !before], told);
        }
    }

    [Fact]
    public void AppThatFailsToStartLogsThatAndEnds()
    {
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        Assert.Equal(1, App.Run(_options, async () =>
        {
            // The exception comes a frame later, so it reaches the app through the task and not
            // through the call itself.
            await Wait.NextFrame;
            throw new InvalidDataException("broken");
        }));
        Assert.Contains("broken", Assert.Single(_log, entry => entry.Level >= LogLevel.Error).Message);
    }

    [Fact]
    public void ErrorNamesTheDataFolderThatCannotBeCreated()
    {
        // A file stands where a parent folder would be needed, so the folder can't be created.
        string file = Path.Combine(_options.DataFolder, "file");
        File.WriteAllText(file, "");
        var failure = Assert.Throws<MissingDependencyException>(() =>
            new AppHost(_options with { DataFolder = Path.Combine(file, "folder") }, WindowKind.Undrawn));
        Assert.Contains("The data folder can't be created", failure.Message);
    }

    void Keep(LogEntry entry)
    {
        // Entries can come from several threads, and List doesn't allow adding from them at once.
        lock (_log)
            _log.Add(entry);
    }
}
