using Engine.Testing;

namespace Corvane.Client.Tests;

public sealed class LocalStorageTests : IDisposable
{
    readonly TestApp _app = TestApp.Start(new() { Draws = false });

    static Dictionary<string, AnyObjectWrapper> Stored =>
        Serialization.Deserialize<Dictionary<string, AnyObjectWrapper>>(File.ReadAllBytes(LocalStorage.Filename).ToByteBuffer())!;

    [Fact]
    public void StoredObjectIsSharedAndSavedWhenTheGameIsMinimised()
    {
        var visits = Visits.Get("Main");
        visits.count = 1;
        Assert.Same(visits, Visits.Get("Main"));
        VornSchedule.Instance.ClearAllSchedules();
        _app.Minimise();
        Assert.Equal(1, Stored["LocalStorageTests.Main"].Get<VisitData>()!.count);

        visits.count = 2;
        _app.Restore();
        Assert.Equal(1, Stored["LocalStorageTests.Main"].Get<VisitData>()!.count);
        LocalStorage.Clear();
        Assert.Equal([5, 0, 0, 0, 0], File.ReadAllBytes(LocalStorage.Filename));
        Assert.Equal(0, Visits.Get("Main").count);
    }

    [Fact]
    public void StoredObjectIsSavedWhenTheGameCloses()
    {
        Visits.Get("Main").count = 1;
        Engine.App.Quitting.Raise();
        Assert.Equal(1, Stored["LocalStorageTests.Main"].Get<VisitData>()!.count);
    }

    [Fact]
    public void StoredObjectsAreReadByTheirType()
    {
        File.WriteAllBytes(LocalStorage.Filename, Serialization.Serialize(new Dictionary<string, AnyObjectWrapper>
        {
            ["LocalStorageTests"] = new(new VisitData { count = 7 }),
            ["LocalStorageTests.list"] = new(new List<VisitData> { new() { count = 8 } }),
            ["LocalStorageTests.text"] = new("seven"),
            ["Unknown.Player"] = new(new VisitData { count = 9 }),
        }).ToByteArray());
        Assert.Equal(7, Visits.Get().count);
        Assert.Equal(8, VisitList.Get("list").Single().count);

        VisitData replaced = null!;
        Assert.Throws<LoggedErrorException>(() =>
        {
            replaced = Visits.Get("text");
            _app.Frames();
        });
        Assert.Same(replaced, Visits.Get("text"));
        // Stored objects that no code has read are saved unchanged.
        LocalStorage.Save();
        Assert.Equal(9, Stored["Unknown.Player"].Get<VisitData>()!.count);
    }

    /// <summary>The game reads the copy instead of a damaged file. The next save replaces the damaged file.</summary>
    /// <param name="hasCopy">Whether the game has saved a copy of the file.</param>
    /// <param name="expected">The value that the game reads: the copy's value, or 0 without a copy.</param>
    [Theory]
    [InlineData(true, 7)]
    [InlineData(false, 0)]
    public void CopyReplacesADamagedFile(bool hasCopy, int expected)
    {
        File.WriteAllBytes(LocalStorage.Filename, [1, 2, 3]);
        if (hasCopy)
            File.WriteAllBytes(LocalStorage.Filename + ".copy", Serialization.Serialize(
                new Dictionary<string, AnyObjectWrapper> { ["LocalStorageTests.Main"] = new(new VisitData { count = 7 }) }).ToByteArray());
        Assert.Equal(expected, Visits.Get("Main").count);
        // A damaged file must not be logged as an error. Otherwise, this call fails the test.
        _app.Frames();
        Assert.Equal([1, 2, 3], File.ReadAllBytes(LocalStorage.Filename));
        LocalStorage.Save();
        Assert.Equal(expected, Stored["LocalStorageTests.Main"].Get<VisitData>()!.count);
        Assert.Equal(File.ReadAllBytes(LocalStorage.Filename), File.ReadAllBytes(LocalStorage.Filename + ".copy"));
    }

    /// <summary>A failed save must not throw an exception, because that would interrupt a purchase or a rewarded video.</summary>
    [Fact]
    public void StoredObjectsWaitForTheNextSaveIfTheDiskIsFull()
    {
        var visits = Visits.Get("Main");
        visits.count = 1;
        // Without its folder, the file can't be saved.
        string folder = App.Platform.DataFolder, away = folder + " away";
        Directory.Move(folder, away);
        LocalStorage.Save();
        Directory.Move(away, folder);
        Assert.False(File.Exists(LocalStorage.Filename));
        LocalStorage.Save();
        Assert.Equal(1, Stored["LocalStorageTests.Main"].Get<VisitData>()!.count);
    }

    /// <summary>If the game is killed, the file stays as it is at that moment. So this test reads the file all the time while the game saves it.</summary>
    [Fact]
    public void FileIsCompleteAtEveryMomentOfASave()
    {
        var visits = VisitList.Get("many");
        LocalStorage.Save();
        string path = LocalStorage.Filename;
        using var saved = new CancellationTokenSource();
        var watching = Task.Run(() =>
        {
            int looks = 0;
            for (; !saved.IsCancellationRequested || looks == 0; looks++)
                Assert.NotNull(Serialization.Deserialize<Dictionary<string, AnyObjectWrapper>>(File.ReadAllBytes(path).ToByteBuffer()));
            return looks;
        });
        for (int i = 0; i < 40; i++)
        {
            visits.AddRange(Enumerable.Range(i, 50).Select(count => new VisitData { count = count }));
            LocalStorage.Save();
        }
        saved.Cancel();
        Assert.NotEqual(0, _app.Await(watching));
    }

    public void Dispose() => _app.Dispose();

    sealed class Visits : LocalStorage.LocalStorageData<LocalStorageTests, VisitData>;

    sealed class VisitList : LocalStorage.LocalStorageData<LocalStorageTests, List<VisitData>>;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class VisitData
    {
        public int count;
    }
}
