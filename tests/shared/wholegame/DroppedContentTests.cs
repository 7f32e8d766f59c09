using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks that players can continue with profiles that contain deleted records or impossible values.</summary>
public class DroppedContentTests
{
    /// <summary>The level of the player whose profile is changed.</summary>
    const int Level = 40;

    [Fact]
    public async Task ProfileWithDeletedContentStaysPlayable()
    {
        var player = await CreateGrownPlayer();
        var changes = TakeOneOfEachKind(ProfileChange.DeleteRecords(player.Stored));
        // Fewer changes would mean that the profile contains too little. More would take too long.
        Assert.InRange(changes.Length, 15, 200);

        await AssertPlayable(player, changes, reconnects: true);
    }

    /// <summary>Damaged or edited profiles can contain values that the game never stores.</summary>
    [Fact]
    public async Task ProfileWithMissingOrExtremeValuesStaysPlayable()
    {
        var player = await CreateGrownPlayer();
        var changes = TakeOneOfEachKind([.. ProfileChange.RemoveDocumentsAndLists(player.Stored), .. ProfileChange.SetExtremeNumbers(player.Stored)]);
        Assert.InRange(changes.Length, 100, 500);

        await AssertPlayable(player, changes);
    }

    static ProfileChange[] TakeOneOfEachKind(IEnumerable<ProfileChange> changes) => [.. changes.DistinctBy(change => change.Name)];

    /// <summary>Checks that the player could continue after each of the changes.</summary>
    /// <param name="player">The player, whose own profile stays as it is.</param>
    /// <param name="changes">The changes, which are made one at a time.</param>
    /// <param name="reconnects">Whether the client also loses the connection and then loads the changed module again.</param>
    static async Task AssertPlayable(GamePlayer player, ProfileChange[] changes, bool reconnects = false)
    {
        byte[] stored = player.Stored;
        var now = player.Ask(() => Timestamp.Now);
        var failures = new List<string>();
        foreach (var change in changes)
        {
            var failure = await Record.ExceptionAsync(() => Continue(stored, now, change, reconnects));
            if (failure != null)
                failures.Add($"{change.Name}: {failure}");
        }
        Assert.True(failures.Count == 0, string.Join("\n", failures));
    }

    /// <summary>Starts the game with a changed profile, does what the client does after a login, and then plays for a while.</summary>
    static async Task Continue(byte[] stored, Timestamp now, ProfileChange change, bool reconnects)
    {
        var simulatedPlayer = await SimulatedPlayer.Start(StoredProfile.Edit(stored, change.Edit, change.Module), now);
        var game = simulatedPlayer.Game;
        if (reconnects)
            game.Ask(() => LoadAgain(change.Module));
        var modulesToCheck = game.Ask(FindModulesToCheck);
        if (modulesToCheck.Count > 0)
            await game.RunOnServer(new Status.ValidateModules { validateList = modulesToCheck });
        game.Ask(ReadRoads);
        // The inventory contains the level, so only a change there may reset it.
        if (change.Module != nameof(Inventory))
            Assert.Equal(Level, simulatedPlayer.Inventory.level);
        await Play(simulatedPlayer, actions: 20);
    }

    /// <summary>Loads a single module into the client again, as after a reconnect, and returns this module.</summary>
    static Module LoadAgain(string module)
    {
        var client = Profile.clientProfile;
        client.ApplyClientPatch(new() { Data = new() { [module] = client.source[module]! } });
        return client.GetModule(module, readOnly: true);
    }

    /// <summary>Returns the names of the modules that the client asks the server to check after a login.</summary>
    static List<string> FindModulesToCheck()
    {
        var client = Profile.clientProfile;
        var modules = client.GetModulesThatNeedServerValidation() ?? [];
        foreach (var (name, type) in Module.allModules)
            if (client.GetModule(type, readOnly: true) is IModuleValidate { NeedValidate: true })
                modules.Add(name);
        return modules;
    }

    /// <summary>Reads the levels of all roads, as the client does to draw them.</summary>
    /// <returns>The number of blocks with a road.</returns>
    static int ReadRoads() => Roads.InstanceReadonly.roads.Keys.Count(block => Roads.InstanceReadonly.TryGetRoadLevel(block, 0, out _));

    /// <summary>Creates an advanced player whose profile contains as many kinds of things as possible: items, buildings, events, a season, a tale.</summary>
    static async Task<GamePlayer> CreateGrownPlayer()
    {
        // The date is fixed, because other events run on other days.
        var simulatedPlayer = await SimulatedPlayer.Start(time: Timestamp.FromDateTime(new(2030, 1, 1)));
        var player = simulatedPlayer.Game;
        await player.Play(new TestRequests.BuildTown { level = Level });
        await player.Give([ItemStack.Money(100_000), .. player.Ask(() => GameData.All<ItemData>().Select(item => ItemStack.Item(item, 1)).ToArray())]);
        await StartEventsAndOffers(player);
        await GrownPlayer.StartTrade(player);
        await player.Play(new SeasonPass.Start { item = ContentFiles.Get<SeasonPassData>("lanternWalk") });
        await player.Play(new Tales.StartTale { id = TestTales.Fair });
        await Play(simulatedPlayer, actions: 300);
        return player;
    }

    /// <summary>Starts various events and offers. One of the offers is over at the end.</summary>
    static async Task StartEventsAndOffers(GamePlayer player)
    {
        player.MoveTo(player.Ask(() => TestEvents.Race.NearestSchedule.startTime));
        PromoData[] promotions = [TestEvents.Race, TestEvents.Week, TestEvents.Fair, TestOffers.Sale, TestOffers.Materials, TestOffers.Crates];
        foreach (var promotion in promotions)
            await player.RunOnServer(new Promotions.StartPromo { data = promotion });
        player.Wait(Duration.Hours(2));
        await player.Play(new Promotions.CompletePromo { data = TestOffers.Sale });
    }

    static Task Play(SimulatedPlayer simulatedPlayer, int actions) => simulatedPlayer.PlayUntil(() => actions-- == 0, Duration.Days(2));
}
