using Corvane.Contracts;
using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>The device's own context, from nothing to the first login and through a restart of the game.</summary>
[Collection(nameof(WholeProcess))]
public sealed class LocalStartTests : IAsyncLifetime
{
    readonly string _folder = Directory.CreateTempSubdirectory("start").FullName;
    readonly SharedLogicCore _others = SharedLogicCore.Instance!;
    readonly SharedLogicVersion _version = new("1.0", "test", pipelineId: 1, isRelease: false, isChina: false);

    public LocalStartTests() => LocalServerControllerBinding.DataFolder = _folder;

    public Task InitializeAsync() => Task.CompletedTask;

    [Fact]
    public async Task TheGameStartsWithoutABackendAndStartsAgain()
    {
        Assert.Same(_others, CorvaneSharedLogic.Initialize(_version)); // The first context stays for good.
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
    }

    /// <summary>The one that stored last would undo what the other one did.</summary>
    [Fact]
    public async Task TwoGamesNeverUseTheSameFiles()
    {
        var context = CorvaneSharedLogic.InstanceLocal(_version);
        using (new FolderLock(LocalServerControllerBinding.ProfilesFolderPath))
            Assert.StartsWith("Another game is running", (await Assert.ThrowsAsync<FolderInUseException>(() => Start(context))).Message);
        await new LocalSession(await Start(context)).LogIn();
    }

    /// <summary>The farm lives on in the game, and with the next save on the disk.</summary>
    [Fact]
    public async Task WhoDeletesTheFilesOfARunningGameLosesNothing()
    {
        var context = CorvaneSharedLogic.InstanceLocal(_version);
        var session = new LocalSession(await Start(context, new Race()));
        await session.LogIn();
        Directory.Delete(_folder, recursive: true);

        await session.Play(new Status.UpdateNickname { nickname = "Ada" });
        Assert.Throws<FolderInUseException>(() => new FolderLock(LocalServerControllerBinding.ProfilesFolderPath));
        session = new(await Start(context, new Race()));
        await session.LogIn();
        Assert.Equal("Ada", Status.From(session.Client).nickname);
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute, File.GetUnixFileMode(_folder));
    }

    /// <summary>As when its disk is gone for a moment.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AFolderThatWasAwayStaysClosedToOthers(bool hasSubstitute)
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

    /// <summary>Somebody moves the folder to another disk while the game runs.</summary>
    [Fact]
    public void ACopyOfTheFolderIsClosedToOthersToo()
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
    public async Task EventsOfTheNextDaysAreKnownToTheirService()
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

    /// <summary>The steps of each start of the game.</summary>
    static async Task<ITransportProtocol> Start(CorvaneSharedLogic context, params GameItemBase[] added)
    {
        await context.Configure();
        await context.InitContext();
        await context.LoadConfigs([.. TestContent.Read(), .. added], "test", initGlobalData: true);
        return await context.RunLocalServer();
    }

    /// <summary>Lasts as long as it is asked about.</summary>
    sealed class Race : GameItem, ITLEScheduleContext
    {
        public Race() => itemId = (ItemId)1003;

        public IEnumerable<TLEScheduleInfo> Schedule(Timestamp from, Timestamp end) =>
            [new() { guid = "race", startTime = from, duration = end - from, basketSize = 7 }];
    }
}
