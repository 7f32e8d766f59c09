using Corvane.Gui.Story;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the signs above buildings at which a quest can start.</summary>
public sealed class QuestSignTests : GameTests
{
    /// <summary>A click on the sign starts the quest instead of opening the panel of the building. After that, the sign disappears.</summary>
    [Fact]
    public void ClickOnTheSignOfABuildingStartsItsQuest()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 9);
        var pen = GameScenePlayerMap.Get()!.PlayerEntities.OfType<AnimalsEntityBehaviour>().First();
        var quest = GameData.All<CityBuildingEntityQuestData>().Single(quest => quest.assetName == "dogTracks");
        using var offer = OfferAt(pen, quest);
        App.Click(GetSign(pen)!.Object.GetBelow<Pin>()!.Rect);
        App.Until(() => Quests.InstanceReadonly.Find(quest) != null);
        Assert.IsType<MainScreen>(Top);

        offer.UpdateProgress(Quests.InstanceReadonly.Find(quest));
        Quests.InstanceReadonly.NotifyChanges();
        App.Advance(1);
        Assert.Null(GetSign(pen));
    }

    /// <summary>While the house is hidden by its scaffolding, the sign of the quest is hidden, too.</summary>
    [Fact]
    public void SignAppearsWhenTheScaffoldingIsGone()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 9, build: FinishFarmHouse);
        var house = GameScenePlayerCity.Get()!.GetSlot<FarmMainHouseBehaviour>()!;
        Assert.Null(GetSign(house));
        house.Tap();
        App.Advance(4);
        // Moves the camera to the house, so that no button of the main screen covers the sign.
        WorldController.Instance!.CameraController.SetCameraPosition(house.Object.WorldPosition);
        App.Advance(.5f);
        App.Click(GetSign(house)!.Object.GetBelow<Pin>()!.Rect);
        App.Until(() => Scenario.Active.Count > 0);
    }

    static EntityActiveQuestTooltip? GetSign(EntityBehaviour building) => building.ui.GetEntityTooltip<EntityActiveQuestTooltip>();

    /// <summary>Lets a quest of the town start at a building of the farm. No quest of the game does that yet.</summary>
    EntityClientQuestBehavior OfferAt(PlayerEntityBehaviour building, CityBuildingEntityQuestData quest)
    {
        var offer = new EntityClientQuestBehavior(
            new BuildingEntityQuestData { itemId = quest.itemId, activateEntity = (BuildingData)building.Data, characters = quest.characters },
            null);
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
