using Corvane.Gui.Story;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the signs above buildings at which a quest can start.</summary>
public sealed class QuestSignTests : GameTests
{
    /// <summary>A quest that starts at the farmhouse in the town.</summary>
    static CityBuildingEntityQuestData Quest => GameData.All<CityBuildingEntityQuestData>().Single(quest => quest.assetName == "dogTracks");

    /// <summary>A click on the sign starts the quest instead of opening the panel of the building. After that, the sign disappears.</summary>
    [Fact]
    public void ClickOnTheSignOfABuildingStartsItsQuest()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = Quest.minlevel);
        var pen = GameScenePlayerMap.Get()!.PlayerEntities.OfType<AnimalsEntityBehaviour>().First();
        using var offer = OfferAt(pen);
        ClickSign(pen);
        App.Until(() => Quests.InstanceReadonly.Find(Quest) != null);
        Assert.IsType<MainScreen>(Top);

        // The game updates only the offers that it has created itself, so the test must do that for this one.
        offer.UpdateProgress(Quests.InstanceReadonly.Find(Quest));
        Quests.InstanceReadonly.NotifyChanges();
        App.Advance(1);
        Assert.Null(GetSign(pen));
    }

    /// <summary>While the house is hidden by its scaffolding, the sign of the quest is hidden, too.</summary>
    [Fact]
    public void SignAppearsWhenTheScaffoldingIsGone()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = Quest.minlevel, build: FinishFarmHouse);
        var house = GameScenePlayerCity.Get()!.GetSlot<FarmMainHouseBehaviour>()!;
        Assert.Null(GetSign(house));
        // The click removes the scaffolding, with an animation.
        house.Tap();
        App.Advance(4);
        // Moves the camera to the house, so that no button of the main screen covers the sign.
        WorldController.Instance!.CameraController.SetCameraPosition(house.Object.WorldPosition);
        App.Advance(.5f);
        ClickSign(house);
        App.Until(() => Scenario.Active.Count > 0);
    }

    static EntityActiveQuestTooltip? GetSign(EntityBehaviour building) => building.ui.GetEntityTooltip<EntityActiveQuestTooltip>();

    void ClickSign(EntityBehaviour building) => App.Click(GetSign(building)!.Object.GetBelow<Pin>()!.Rect);

    /// <summary>Offers the <see cref="Quest"/> at a building of the farm instead. The game supports such quests, but doesn't contain any yet.</summary>
    EntityClientQuestBehavior OfferAt(PlayerEntityBehaviour building)
    {
        var data = new BuildingEntityQuestData { itemId = Quest.itemId, activateEntity = (BuildingData)building.Data, characters = Quest.characters };
        var offer = new EntityClientQuestBehavior(data, progress: null);
        // The event lets the building show the sign.
        EventManager.Instance.Dispatch(new AutoStartClientQuestBehaviour.CanStartEvent(offer));
        App.Advance(1);
        return offer;
    }

    /// <summary>Ends the building time of the farmhouse. The scaffolding stays until the player clicks the house.</summary>
    static void FinishFarmHouse(PlayerCity city)
    {
        var house = city.slots.Values.OfType<PlayerCitySlotBuilding>().Single(slot => slot.data?.buildingType == CityBuildingType.FarmHouse);
        (house.level, house.stepTime) = (1, Timestamp.Now);
    }
}
