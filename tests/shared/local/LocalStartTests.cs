using Corvane.Contracts;
using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the start and restart of the game with its built-in server, and the lock of the folder with the profiles.</summary>
[Collection(nameof(WholeProcess))]
public sealed class LocalStartTests : IAsyncLifetime
{
    const string WindowsKeepsFolders = "Windows doesn't move a folder while a file in it is open.";

    readonly string _folder = Directory.CreateTempSubdirectory("start").FullName;
    readonly SharedLogicCore _others = SharedLogicCore.Instance!;
    readonly SharedLogicVersion _version = new("1.0", "test", pipelineId: 1, isRelease: false, isChina: false);

    public LocalStartTests() => LocalServerControllerBinding.DataFolder = _folder;

    public Task InitializeAsync() => Task.CompletedTask;

    [Fact]
    public async Task GameStartsAndRestartsWithoutABackend()
    {
        Assert.Same(_others, CorvaneSharedLogic.Initialize(_version)); // Later calls return the first context.
        var context = CorvaneSharedLogic.InstanceLocal(_version);
        var first = new LocalSession(await Start(context));
        Assert.Same(context, SharedLogicCore.Instance);
        await first.LogIn();
        await first.Play(new Status.UpdateNickname { nickname = "Ada" });

        var second = new LocalSession(await Start(context));
        await Assert.ThrowsAsync<UnexpectedDisconnectException>(first.LogIn);
        await second.LogIn();
        Assert.Equal("Ada", Status.From(second.Client).nickname);

        var other = new LocalSession(await Start(context), "other device");
        await other.LogIn();
        await LocalServerControllerBinding.StopLocalServer();
        LocalServerControllerBinding.DeleteProfiles(second.Client.id!);
        Assert.NotEmpty(new ProfileFile(LocalServerControllerBinding.GetProfilePath(second.Client.id!)).Read()!.Data!);
        Assert.Empty(new ProfileFile(LocalServerControllerBinding.GetProfilePath(other.Client.id!)).Read()!.Data!);

        // A player whose farm can't be read starts a new one. The files of the old farm are kept in another folder.
        string kept = LocalServerControllerBinding.SetProfileAside(second.Client.id!);
        Assert.Empty(new ProfileFile(LocalServerControllerBinding.GetProfilePath(second.Client.id!)).Read()!.Data!);
        Assert.NotEmpty(new ProfileFile(Directory.GetFiles(kept, "*.profile").Single()).Read()!.Data!);
    }

    /// <summary>If two games used the same files, the one that saves last would undo what the other one has saved.</summary>
    [Fact]
    public async Task SecondGameCannotUseTheSameFiles()
    {
        var context = CorvaneSharedLogic.InstanceLocal(_version);
        using (new FolderLock(LocalServerControllerBinding.ProfilesFolderPath))
            Assert.StartsWith("Another game is running", (await Assert.ThrowsAsync<FolderInUseException>(() => Start(context))).Message);
        await new LocalSession(await Start(context)).LogIn();
    }

    /// <summary>The running game still has the whole profile in memory, and the next save writes it again.</summary>
    [Fact]
    public async Task ProfileSurvivesTheDeletionOfItsFilesDuringTheGame()
    {
        var context = CorvaneSharedLogic.InstanceLocal(_version);
        var session = new LocalSession(await Start(context, new Race()));
        await session.LogIn();
        try
        {
            Directory.Delete(_folder, recursive: true);
        }
        catch (IOException) when (OperatingSystem.IsWindows())
        {
            // Windows deletes everything except the open lock file.
        }

        await session.Play(new Status.UpdateNickname { nickname = "Ada" });
        Assert.Throws<FolderInUseException>(() => new FolderLock(LocalServerControllerBinding.ProfilesFolderPath));
        session = new(await Start(context, new Race()));
        await session.LogIn();
        Assert.Equal("Ada", Status.From(session.Client).nickname);
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute, File.GetUnixFileMode(_folder));
    }

    /// <summary>The folder may be on a drive that is disconnected for a moment while the game runs.</summary>
    /// <param name="hasSubstitute">Whether the game has created a new folder in the meantime.</param>
    [UnixTheory(WindowsKeepsFolders)]
    [InlineData(false)]
    [InlineData(true)]
    public void FolderStaysLockedAfterItWasMissingForAWhile(bool hasSubstitute)
    {
        string folder = Path.Combine(_folder, "games"), away = folder + " away";
        using var held = new FolderLock(folder);
        Directory.Move(folder, away);
        if (hasSubstitute)
        {
            held.Renew();
            Assert.Throws<FolderInUseException>(() => new FolderLock(folder));
            Directory.Delete(folder, recursive: true);
        }
        else
        {
            File.WriteAllText(folder, "");
            Assert.ThrowsAny<IOException>(held.Renew);
            File.Delete(folder);
        }
        Directory.Move(away, folder);
        held.Renew();
        Assert.Throws<FolderInUseException>(() => new FolderLock(folder));
    }

    /// <summary>While the game runs, its folder is moved, and a copy of the folder is put at the old path.</summary>
    [UnixFact(WindowsKeepsFolders)]
    public void MovedFolderAndItsCopyAreLocked()
    {
        string folder = Path.Combine(_folder, "games"), file = Path.Combine(folder, "lock"), away = folder + " away";
        using var held = new FolderLock(folder);
        Directory.Move(folder, away);
        Directory.CreateDirectory(folder);
        File.WriteAllText(file, "");
        File.SetLastWriteTimeUtc(file, File.GetLastWriteTimeUtc(Path.Combine(away, "lock")));
        held.Renew();
        Assert.Throws<FolderInUseException>(() => new FolderLock(folder));
    }

    [Fact]
    public async Task EventsOfTheNextDaysAreAnnouncedAtTheStart()
    {
        var context = CorvaneSharedLogic.InstanceLocal(_version);
        await Start(context, new Race());

        var events = await context.ServiceLocator!.Resolve<ITLEScheduler>().GetTLEInstanceList(DateTime.MinValue);

        var race = await Assert.Single(events, occurrence => occurrence.Id == "race").GetProperties();
        Assert.Equal(("race", TimeSpan.FromDays(10), 7u), (race.Id, race.Duration, race.RatingBasketSize));
        Assert.True(race.IsTLERunning(Timestamp.Now.ToDateTime));
    }

    public async Task DisposeAsync()
    {
        await LocalServerControllerBinding.StopLocalServer();
        await _others.Configure();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>Starts the shared logic and the built-in server, as the game does. Returns the client's connection to the server.</summary>
    static async Task<ITransportProtocol> Start(CorvaneSharedLogic context, params GameItemBase[] added)
    {
        await context.Configure();
        await context.InitContext();
        await context.LoadConfigs([.. TestContent.Read(), .. added], "test", initGlobalData: true);
        return await context.RunLocalServer();
    }

    /// <summary>An event with a leaderboard, which runs for the whole period that the server schedules in advance.</summary>
    sealed class Race : GameItem, ITLEScheduleContext
    {
        public Race() => itemId = (ItemId)1003;

        public IEnumerable<TLEScheduleInfo> Schedule(Timestamp from, Timestamp end) =>
            [new() { guid = "race", startTime = from, duration = end - from, basketSize = 7 }];
    }
}
