using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Tutorials;

namespace Corvane.Story;

/// <summary>The base class for tips that Lisa gives in front of a building with animals.</summary>
public abstract class AnimalTip(TipData data, BuildingData building, Lkey text) : Tip(data)
{
    protected AnimalsEntityBehaviour? Building => GameScenePlayerMap.Get()?.GetEntity(building.itemId) as AnimalsEntityBehaviour;

    public override Task Show() => ShowCharacter(text, Building!.Object, Pivot.middleBottom - new Vector2(0, .1f));
}

/// <summary>Suggests feeding the cows when all of them are hungry.</summary>
public sealed class TipFeedCows(TipData data) : AnimalTip(data, GlobalConfigs.Instance.entities.cowshed, TipTexts.FeedCows)
{
    public override bool CanShow => Building?.Recipes is { IsEmpty: true };
}

/// <summary>Suggests buying another cow, until the player has bought one. A click on the text opens the screen of the cowshed.</summary>
public sealed class TipBuyCows(TipData data) : AnimalTip(data, GlobalConfigs.Instance.entities.cowshed, TipTexts.BuyCows)
{
    public override bool IsActual => base.IsActual && !Recipes.InstanceReadonly.AnySlotBought(GlobalConfigs.Instance.entities.cowshed);

    public override bool CanShow => BuyCowsTutorial.CanStart;

    public override void Hide(bool complete)
    {
        bool opensCowshed = complete && IsAnswered;
        base.Hide(complete);
        if (opensCowshed && Building is { } cowshed)
            ScreenController.Screen<AnimalsScreen>().Show(cowshed).Forget();
    }
}

/// <summary>Suggests buying the large feed mill when all llamas are hungry, because only this mill makes their feed.</summary>
public sealed class TipBuildLamasMill(TipData data) : AnimalTip(data, GlobalConfigs.Instance.entities.lamaFarm, TipTexts.BuildLamasMill)
{
    public override bool IsActual => base.IsActual && !HasMill;

    public override bool CanShow => Building is { IsBuilt: true, Recipes.IsEmpty: true } && !HasMill;

    static bool HasMill => GameScenePlayerMap.Get()?.GetEntity(GlobalConfigs.Instance.entities.bigFeedMill.itemId) != null;
}
