using Corvane.Modules;
using MongoDB.Bson;

namespace Corvane.Tests;

/// <summary>Checks the sorting yard: its rounds, levels, energy and daily awards.</summary>
public class BlastTests
{
    [Fact]
    public async Task EightWinsGiveAllDailyAwardsAndTheNextDayStartsAgain()
    {
        var player = await CreatePlayer();
        Assert.Equal("firstCart", player.Ask(() => Level.data.name));
        await FinishTutorials(player);
        var seasonTask = ContentFiles.Get<SeasonPassDailyQuestData>("dailyPuzzle");
        await player.Play(new TestRequests.StartQuest { quest = seasonTask, target = 20 });

        var rewarded = new List<(int wins, ItemStack[] reward)>();
        var levels = new HashSet<string>();
        for (int wins = 1; wins <= 9; wins++)
        {
            levels.Add(player.Ask(() => Level.data.name));
            var response = await PlayRound(player, win: true);
            Assert.NotEmpty(response.levelReward!);
            Assert.Equal(wins == 3, response.unlockReward != null);
            rewarded.AddRange(response.dailyRewards!.Select(daily => (wins, daily.reward)));
        }
        Assert.True(levels.Count > 4, $"The player got only these levels: {string.Join(" ", levels)}");
        // The third win unlocks the daily awards and gives the first one.
        Assert.Equal([3, 4, 6, 8], rewarded.Select(daily => daily.wins));
        Assert.Equal("ruby", Assert.Single(rewarded[^1].reward).specialItem!.name);
        Assert.Equal(9, player.Ask(() => Quests.InstanceReadonly.Find(seasonTask)!.GetProgress()));
        Assert.Equal((9, true), player.Ask(() => (Blast.InstanceReadonly.GetCompletedToday(), Blast.InstanceReadonly.AllDailyRewardsClaimed)));

        // A time zone in which it is still the day before must not reset the awards.
        player.MoveTo(Timestamp.DayStart(player.Server<Blast>().day, default) + Duration.Hours(1));
        await player.Play(new Blast.UpdateRewards { timezone = Duration.Hours(-12) });
        Assert.Equal(9, player.Server<Blast>().dailyCompleted);

        player.Wait(Duration.Days(1));
        await player.Play(new Blast.UpdateRewards());
        Assert.Equal((0, 0), (player.Server<Blast>().dailyCompleted, player.Server<Blast>().dailyClaimed));
        await PlayRound(player, win: true);
        Assert.Single((await PlayRound(player, win: true)).dailyRewards!);
    }

    [Fact]
    public async Task LostRoundCanBeContinuedForCashOrStartedAgain()
    {
        var player = await CreatePlayer();
        await FinishTutorials(player);
        await player.Play(new Blast.Start());
        Assert.Equal("Enough moves", (await player.Refused(new Blast.BuyMoves())).Message);
        await player.Play(new Cheat.SetEcoBlastMoves());
        int cash = player.Inventory.cash;

        await player.Play(new Blast.BuyMoves());
        Assert.Equal((5, cash - 3), (player.Ask(() => Level.moves), player.Inventory.cash));
        await player.Play(new Cheat.SetEcoBlastMoves());
        await player.Exchange(new Advertisement.ShowAndTakeReward { data = BlastData.Instance.defeatAdvertisementData }, price: [], reward: []);
        Assert.Equal(BlastData.Instance.defeatAdvertisementData!.rewardData.movesCount, player.Ask(() => Level.moves));
        await player.Play(new Cheat.SetEcoBlastMoves());
        await player.Play(new TestRequests.Take { stacks = [ItemStack.Cash(player.Inventory.cash)] });
        await player.Refused(new Blast.BuyMoves());

        string level = player.Ask(() => Level.data.name);
        var response = new Blast.Complete();
        await player.Play(response);
        Assert.Null(response.GetResult().levelReward);
        Assert.Equal((level, false), player.Ask(() => (Level.data.name, Level.IsStarted)));
        Assert.Equal("Level not started", (await player.Refused(new Blast.Complete())).Message);
        await player.Play(new Blast.Start());
        Assert.Equal(0, player.Ask(() => Level.buyMoves));
    }

    [Fact]
    public async Task PuzzleRoundCostsEnergyWhosePriceRisesUntilTheNextDay()
    {
        var player = await CreatePlayer();
        await player.Play(new TestRequests.Take { stacks = [ItemStack.BlastEnergy(player.Inventory.blastEnergy)] });
        await player.Refused(new Blast.Start());
        Assert.False(player.Ask(() => Level.IsStarted));

        ItemStack[] energy = [ItemStack.BlastEnergy(1)];
        Assert.Equal(2, player.Ask(() => SharedUtils.GetCashCost(energy)));
        await player.Play(new Inventory.Buy { stacks = energy });
        Assert.Equal(3, player.Ask(() => SharedUtils.GetCashCost(energy)));
        await player.Give(ItemStack.Ticket(BlastData.EnergyTicketId, 1));
        await player.Play(new Inventory.Buy { stacks = energy, useTicket = true });
        Assert.Equal((2, 3), (player.Inventory.blastEnergy, player.Ask(() => SharedUtils.GetCashCost(energy))));
        player.Wait(Duration.Minutes(30));
        Assert.Equal(3, player.Ask(() => Inventory.InstanceReadonly.blastEnergy));
        player.Wait(Duration.Days(1));
        foreach (int price in (int[])[2, 3])
            await player.Exchange(new Inventory.Buy { stacks = energy }, [ItemStack.Cash(price)], energy);
    }

    /// <summary>In profiles of older builds, the sorting yard may already be built, but there is no puzzle level.</summary>
    [Fact]
    public async Task SortingYardOfAnOldProfileGetsItsFirstLevelAtLogin()
    {
        var player = await CreatePlayer();
        var old = await GamePlayer.Create(StoredProfile.Edit(player.Stored, blast => blast.Remove("level"), "Blast"));
        Assert.True(old.Ask(() => Blast.InstanceReadonly.NeedValidate));
        await Validate(old);
        Assert.Equal("firstCart", old.Ask(() => Level.data.name));
        Assert.False(old.Ask(() => Blast.InstanceReadonly.NeedValidate));
    }

    [Fact]
    public async Task WinLeadsToTheNextLevelEvenIfTheStoredPoolIsInvalid()
    {
        var player = await CreatePlayer();
        await FinishTutorials(player);
        var odd = await GamePlayer.Create(StoredProfile.Edit(player.Stored, blast => blast["pool"] = new BsonArray { -1, int.MaxValue }, "Blast"));
        await PlayRound(odd, win: true);
        Assert.NotEqual("firstCart", odd.Ask(() => Level.data.name));
    }

    /// <summary>Some of the stored scores belong to goals that don't exist.</summary>
    [Fact]
    public async Task StoredScoresOfUnknownGoalsDoNotBlockThePlayer()
    {
        var player = await CreatePlayer();
        await player.Play(new Blast.Start());
        var odd = await GamePlayer.Create(
            StoredProfile.Edit(player.Stored, blast => blast["level"]["score"] = new BsonDocument { { "300", 1 }, { "tin", 1 }, { "0", 7 } }, "Blast"));
        Assert.Equal(7, odd.Ask(() => Level.score[0]));
    }

    static EcoBlastLevel Level => Blast.InstanceReadonly.level!;

    static async Task<GamePlayer> CreatePlayer()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 12 });
        await Validate(player);
        return player;
    }

    /// <summary>Asks the server to repair the module <see cref="Blast"/>. The client sends the same request after a login.</summary>
    static async Task Validate(GamePlayer player)
    {
        await player.RunOnServer(new Status.ValidateModules { validateList = [nameof(Blast)] });
        player.Reload();
    }

    static async Task FinishTutorials(GamePlayer player)
    {
        foreach (var id in new[] { TutorialId.Blast, TutorialId.BlastChest })
        {
            await player.Play(new Modules.Tutorial.Start { id = id });
            await player.Play(new Modules.Tutorial.Complete { id = id });
        }
    }

    static async Task<Blast.CompleteResponse> PlayRound(GamePlayer player, bool win)
    {
        await player.Give(ItemStack.BlastEnergy(1));
        await player.Exchange(new Blast.Start(), [ItemStack.BlastEnergy(1)], reward: []);
        if (win)
            await player.Play(new Cheat.CompleteEcoBlastLevel());
        var completed = new Blast.Complete { timezone = GameTime.timezone };
        return await player.Exchange(completed, price: [], response =>
            [.. response.levelReward ?? [], .. response.unlockReward ?? [], .. (response.dailyRewards ?? []).SelectMany(daily => daily.reward)]);
    }
}
