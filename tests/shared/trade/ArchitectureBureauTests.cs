using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the bureau, whose orders come in series. There is a pause between two series.</summary>
public class ArchitectureBureauTests
{
    /// <summary>The orders of a series ask for different items, and only the last one gives a chest.</summary>
    [Fact]
    public async Task BureauGivesAChestForAWholeSeries()
    {
        var player = await GrownPlayer.Create();
        int count = GetBureau(player).targetCount;
        var requiredItems = new List<ItemId>();
        for (int i = 1; i <= count; i++)
        {
            var order = GetBureau(player).order!;
            requiredItems.AddRange(order.required.Select(stack => stack.itemId));
            await player.Give(order.required);
            var completed = await player.Exchange(
                new ArchitectureBureau.CompleteOrder(), order.required, response => [.. order.award, .. response.chestReward ?? []]);
            Assert.Equal("BureauOrderCompleted", player.Reported);
            Assert.Equal(i == count, completed.chestReward != null);
        }
        Assert.Distinct(requiredItems);
        await player.Refused(new ArchitectureBureau.CompleteOrder(), "Time Passed");
    }

    /// <summary>Diamonds end the pause before the next series.</summary>
    [Fact]
    public async Task NextSeriesOfTheBureauBeginsAfterAPauseOrForDiamonds()
    {
        var player = await GrownPlayer.Create();
        while (GetBureau(player).completed < GetBureau(player).targetCount)
            await CompleteOrder(player);
        await player.Play(new ArchitectureBureau.Update());
        Assert.True(GetBureau(player).IsCooldown);
        await player.Exchange(new ArchitectureBureau.SpeedupCooldown { cash = 1000 }, [ItemStack.Cash(1000)], []);
        Assert.Equal(0, GetBureau(player).completed);
        await CompleteOrder(player);

        // This series isn't completed in time. The next one begins after the same pause.
        player.Wait(ArchitectureBureauData.Instance.ordersDuration);
        await player.Refused(new ArchitectureBureau.CompleteOrder(), "Time Passed");
        player.Wait(ArchitectureBureauData.Instance.ordersCooldown);
        await player.Play(new ArchitectureBureau.Update());
        Assert.Equal(0, player.Ask(() => ArchitectureBureau.InstanceReadonly.completed));
        Assert.False(player.Ask(() => ArchitectureBureau.InstanceReadonly.IsCooldown));
    }

    /// <summary>An order can be missing after loading, because its items no longer exist in the configuration.</summary>
    [Fact]
    public async Task BureauReplacesAMissingOrderOfASeries()
    {
        var player = await GrownPlayer.Create();
        await CompleteOrder(player);
        player = await GamePlayer.Create(StoredProfile.Edit(player.Stored, bureau => bureau.Remove("order"), nameof(ArchitectureBureau)));
        await CompleteOrder(player);
        Assert.Equal(2, GetBureau(player).completed);
    }

    /// <summary>The server must load the bureau at login. During an upgrade, loading it would start orders that the client doesn't predict.</summary>
    [Fact]
    public async Task ClientAndServerAgreeAfterThePauseOfTheBureau()
    {
        var player = await GamePlayer.Create((await GrownPlayer.Create()).Stored);
        player.Wait(Duration.Days(10));
        await player.Play(new ReportUpgrade { sceneId = player.Ask(() => CityData.Instance.AllSlots.OfType<CityBuildingInstanceData>().First().sceneId) });
        await player.Play(new ArchitectureBureau.Update());
        Assert.False(GetBureau(player).IsCooldown);
    }

    static ArchitectureBureau GetBureau(GamePlayer player) => player.Server<ArchitectureBureau>();

    /// <summary>Gives the player what the current order asks for, and completes the order.</summary>
    static async Task CompleteOrder(GamePlayer player)
    {
        await player.Give(GetBureau(player).order!.required);
        await player.Play(new ArchitectureBureau.CompleteOrder());
    }

    /// <summary>Reports that a building in the town has been upgraded.</summary>
    sealed class ReportUpgrade : Module<PlayerCity>.Request
    {
        public SceneId sceneId;

        protected override void Process(PlayerCity city) => Module.DispatchServerEvent(new PlayerCity.UpgradeBuildingEvent(sceneId, 2));
    }
}
