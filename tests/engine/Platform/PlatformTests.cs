/*
 * Checks what the app takes from the system: saved settings, links, the clipboard, message boxes
 * and facts about the device. Most of it concerns settings.json, which must outlive damage, a
 * missing folder and locks held by other programs. Changes made with Set are written by a later
 * frame, and a new Settings object on the same path stands for the next start of the app. Beside
 * the file lies a ".copy", which is read when the file itself is unusable.
 */
using Engine.Testing;
using Engine.Tests.UI;

namespace Engine.Tests;

public sealed class PlatformTests : IDisposable
{
    readonly TestApp _app = TestApp.Start(new() { Draws = false });
    /// <summary>
    /// MaxWait is static and would keep a changed value for later tests, so Dispose puts this one
    /// back.
    /// </summary>
    readonly TimeSpan _maxWait = SafeFile.MaxWait;

    public void Dispose()
    {
        SafeFile.MaxWait = _maxWait;
        _app.Dispose();
    }

    [Fact]
    public void SettingsSurviveARestartAndDamagedFiles()
    {
        var settings = App.Platform.Settings;
        settings.Set("count", 3);
        settings.Set("name", "Ada \"the first\"");
        settings.Set("gone", 1);
        settings.Delete("gone");
        _app.Frames();

        string path = Path.Combine(App.Platform.DataFolder, "settings.json");
        var read = new Settings(path);
        Assert.Equal((3, "Ada \"the first\"", 7), (read.GetInt("count"), read.GetText("name"), read.GetInt("gone", 7)));
        // A value of another type counts as missing: a number read as text gives an empty text,
        // and a text read as a number gives the fallback.
        Assert.Equal(("", 5), (read.GetText("count"), read.GetInt("name", 5)));
        Assert.Equal(App.Platform.Device.Id, read.GetText("deviceId"));

        // Cut off in the middle, as after a crash while writing. The 3 then comes from the copy.
        File.WriteAllText(path, "{ \"count\": ");
        Assert.Equal(3, new Settings(path).GetInt("count"));
        // The byte 0xE5 followed by a quote isn't valid UTF-8. The whole file is rejected, so the
        // result is the 3 of the copy and not the 4 that stands before the damage.
        File.WriteAllBytes(path, [.. "{ \"count\": 4, \"name\": \""u8, 0xE5, .. "\" }"u8]);
        Assert.Equal(3, new Settings(path).GetInt("count"));
        File.Delete(path);
        Assert.Equal(3, new Settings(path).GetInt("count"));
        // The file was deleted above and now the copy is empty too. Starting with default values
        // is better than failing.
        File.WriteAllText(path + ".copy", "");
        Assert.Equal(0, new Settings(path).GetInt("count"));
    }

    [Fact]
    public void SettingsThatCouldNotBeSavedAreSavedLater()
    {
        string folder = App.Platform.DataFolder, away = folder + " away", path = Path.Combine(folder, "settings.json");
        // Writes what is still waiting from the start, so that only the change below meets the
        // missing folder.
        _app.Frames();
        // The folder is on a drive that is disconnected for a moment.
        Directory.Move(folder, away);
        App.Platform.Settings.Set("count", 3);
        _app.Frames(3);
        Directory.Move(away, folder);
        // The attempt to save failed without an error that would stop the frames, and the change
        // isn't in the file yet.
        Assert.Equal(0, new Settings(path).GetInt("count"));
        // A new attempt depends on the clock and not on the number of frames, so the test moves
        // the clock ahead.
        _app.Advance(11);
        Assert.Equal(3, new Settings(path).GetInt("count"));
    }

    /// <summary>Another program, such as a backup, has locked the files.</summary>
    [Fact]
    public void SettingsWaitForLockedFilesWithoutStoppingTheApp()
    {
        string path = Path.Combine(App.Platform.DataFolder, "settings.json");
        App.Platform.Settings.Set("count", 3);
        _app.Frames();

        int read = 0;
        // FileShare.None keeps others from opening the files. The first lock holds up reading, the
        // second the new file that saving writes.
        using (new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.None))
        using (new FileStream(path + ".new", FileMode.Create, FileAccess.Write, FileShare.None))
        {
            App.Platform.Settings.Set("count", 4);
            // Each frame calls this method. A test's frame would also wait until the background is idle.
            Assert.Equal(0, FileRetries.Count(() => App.Platform.Settings.SaveChanges(App.Clock.Now)));
            // Reading waits for the lock, so it runs on another thread. The variable stays 0 as
            // long as it waits.
            Task.Run(() => read = new Settings(path).GetInt("count"));
            Assert.False(SpinWait.SpinUntil(() => read != 0, 150));
        }
        // The locks are gone here. The waiting reader must finish and the value 4 must reach the
        // file; the minute is only an upper limit for slow machines.
        Assert.True(SpinWait.SpinUntil(() => read != 0 && new Settings(path).GetInt("count") == 4, 60_000));
    }

    /// <summary>A copy that is older than the locked file may lack the device's id, and with it the player's farm.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(-1, false)]
    public void SettingsThatStayLockedAreReadFromTheirCopyUnlessItIsOutdated(int copyAge, bool isRead)
    {
        string path = Path.Combine(App.Platform.DataFolder, "settings.json");
        App.Platform.Settings.Set("count", 3);
        _app.Frames();
        // Sets the age of the copy relative to the file. With 0 they are equally old and the copy
        // is used; one second older is already outdated, and reading fails instead.
        File.SetLastWriteTimeUtc(path + ".copy", File.GetLastWriteTimeUtc(path).AddSeconds(copyAge));
        using var locked = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.None);
        // Reading gives up on the locked file after this time. The usual wait would only slow the
        // test down.
        SafeFile.MaxWait = TimeSpan.FromSeconds(.1);
        if (isRead)
            Assert.Equal(3, new Settings(path).GetInt("count"));
        else
            Assert.ThrowsAny<UnauthorizedAccessException>(() => new Settings(path));
    }

    /// <summary>
    /// The result of OpenLink tells whether the link was accepted. Other schemes, a name without a
    /// scheme and an empty text are refused.
    /// </summary>
    [Theory]
    [InlineData("https://example.com/a?b=c", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("javascript:alert(1)", false)]
    [InlineData("calc.exe", false)]
    [InlineData("", false)]
    public void OnlyWebPagesAreOpened(string link, bool opens) => Assert.Equal(opens, App.Platform.OpenLink(link));

    [Fact]
    public void DroppedGameLinkIsReported()
    {
        string? arrived = null;
        App.Platform.LinkOpened.Follow(link => arrived = link);
        using var player = new PlayerInput(App.Window);
        // An ordinary file can be dropped on the window too. It isn't a link of the game and must
        // not be reported.
        player.Drop("/home/ada/picture.png");
        _app.Frames();
        Assert.Null(arrived);
        player.Drop("corvane://friend/17");
        _app.Frames();
        Assert.Equal("corvane://friend/17", arrived);
        // The link can also be read later, by code that wasn't following the event when it
        // arrived.
        Assert.Equal(arrived, App.Platform.Link);
    }

    [Fact]
    public void TheClipboardKeepsText()
    {
        // Contains Polish and Chinese characters, which a wrong encoding would damage.
        App.Platform.Clipboard = "żółw 乌龟";
        Assert.Equal("żółw 乌龟", App.Platform.Clipboard);
    }

    [Fact]
    public void MessageBoxWaitsForItsAnswerWithoutStoppingTheGame()
    {
        _ = new GameFonts();
        var answer = App.Platform.AskAsync("No connection", "The server can't be reached. <b>Try again?</b>", "Try again", "Quit");
        _app.Frames(3);
        Assert.False(answer.IsCompleted);
        var box = App.Scenes.Persistent.Get<MessageBox>()!;
        // The buttons are found in the order of the answers, so index 1 is "Quit", and the task
        // returns this same index.
        _app.Click(box.Object.AllBelow<Button>().ToArray()[1].Object);
        Assert.Equal(1, _app.Await(answer));
        Assert.Null(App.Scenes.Persistent.Get<MessageBox>());
    }

    [Fact]
    public void FactsAboutTheDeviceAreAvailable()
    {
        var device = App.Platform.Device;
        Assert.True(device.Memory > 0 && device.FreeStorage > 0);
        Assert.All((string[])[device.Id, device.Name, device.Model, device.System, device.Language], fact => Assert.NotEmpty(fact));
        // Null is allowed, so the test also passes on a device that reports no battery.
        Assert.True(device.Battery is null or (>= 0 and <= 1));
    }
}
