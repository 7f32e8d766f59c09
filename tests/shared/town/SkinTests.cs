/*
 * Sends skin requests for a test player and follows a skin between its two places: a stack in the
 * inventory and a skin group of a town slot. SetSlotSkin does both directions, because a group
 * with a skin puts it on and a group without one takes it off. The tests give the player the skin
 * as an item first, then use the price and reward passed to Exchange to check that no skin is lost
 * or doubled. Afterwards they read the state of the town, the inventory or the skin rewards.
 */
using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the skins that players own and set on buildings of the town.</summary>
public class SkinTests
{
    /// <summary>The player sets a skin, collects its first reward, removes the skin and sets it again.</summary>
    [Fact]
    public async Task SkinMovesBetweenInventoryAndBuilding()
    {
        var player = await GrownPlayer.Create();
        // The skin must have a reward and be removable, since the test collects from it and later
        // takes it off.
        var skin = player.Ask(() => GameData.All<CitySlotSkinData>().First(skin => skin is { hasReward: true, removable: true }));
        var building = player.Ask(() => PlayerCity.InstanceReadonly.slots.Values.First(slot => slot.data!.SlotSkins.Contains(skin)).sceneId);
        var set = new PlayerCity.SetSlotSkin { sceneId = building, groups = [new() { index = 0, skin = skin }] };
        var remove = new PlayerCity.SetSlotSkin { sceneId = building, groups = [new() { index = 0 }] };
        var collectReward = new SkinReward.Collect { sceneId = building, skin = skin };
        // The player doesn't own the skin yet. The same request succeeds below, once the skin is
        // in the inventory.
        await player.Refused(set);
        await player.Give(ItemStack.CitySlotSkin(skin, 1));

        await player.Play(set);
        Assert.Equal(0, player.Inventory.Count(skin.itemId));
        Assert.Equal([skin.rewardInfo.item], await player.PlayForRewards(collectReward));
        await player.Refused(collectReward, "Cannot collect a skin reward yet.");

        await player.Exchange(remove, [], [ItemStack.CitySlotSkin(skin, 1)]);
        Assert.False(player.Ask(() => PlayerCity.InstanceReadonly.HasSkin(skin)));
        var removeFromUnknownGroup = new PlayerCity.SetSlotSkin { sceneId = building, groups = [new() { index = 1 }] };
        Assert.StartsWith("Skin index 1", (await player.Refused(removeFromUnknownGroup)).Message);

        await player.Exchange(set, [ItemStack.CitySlotSkin(skin, 1)], []);
        // No time passes between collecting the first reward and this check. A skin that is set
        // again must therefore continue its old waiting time, or players could collect repeatedly
        // by moving it.
        Assert.False(player.Ask(() => SkinReward.InstanceReadonly.skinRewards[building]!.CanCollectAny), "The skin's rewards have started again.");
    }

    [Fact]
    public async Task ReplacedSkinReturnsToTheInventory()
    {
        var player = await GrownPlayer.Create();
        var board = ContentFiles.Get<CityBuildingInstanceData>("orderboard");
        var skins = board.SlotData!.skinGroups[0].skins;
        var (first, second) = (ItemStack.CitySlotSkin(skins[0], 1), ItemStack.CitySlotSkin(skins[1], 1));
        await player.Give(first, second);

        await player.Exchange(new PlayerCity.SetSlotSkin { sceneId = board.sceneId, groups = [new() { skin = skins[0] }] }, [first], []);
        // The group isn't emptied first. One request takes the second skin as its price and
        // returns the first as its reward.
        await player.Exchange(new PlayerCity.SetSlotSkin { sceneId = board.sceneId, groups = [new() { skin = skins[1] }] }, [second], [first]);

        Assert.Equal([second.itemId], player.Server<PlayerCity>().slots[board.sceneId]!.skins);
    }

    /// <summary>New players can't upgrade this house yet, but they must be able to change its skin.</summary>
    [Fact]
    public async Task SkinCanBeSetWhileTheNextLevelOfTheHouseIsLocked()
    {
        var player = await GamePlayer.Create();
        // Picks a slot that is built but whose Unlocked is false, the combination in which a check
        // for upgrades could wrongly block skins too.
        var house = player.Ask(() => PlayerCity.InstanceReadonly.slots.Values
            .First(slot => slot is PlayerCitySlotBuilding { IsBuilt: true, Unlocked: false } && slot.data!.SlotSkins.Any()));
        var skin = player.Ask(() => house.data!.SlotSkins.First());
        await player.Give(ItemStack.CitySlotSkin(skin, 1));
        await player.Play(new PlayerCity.SetSlotSkin { sceneId = house.sceneId, groups = [new() { skin = skin }] });
        Assert.True(player.Ask(() => PlayerCity.InstanceReadonly.HasSkin(skin)));
    }
}
