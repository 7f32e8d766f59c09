using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Tutorials;

namespace Corvane.Story;

/// <summary>The base class for tips that Lisa gives in front of the cowshed.</summary>
public abstract class CowTip(TipData data, Lkey text) : Tip(data)
{
    protected static AnimalsEntityBehaviour? Cowshed => BuyCowsTutorial.GetCowshed();

    public override Task Show() => ShowCharacter(text, Cowshed!.Object, Pivot.middleBottom - new Vector2(0, .1f));
}

/// <summary>Suggests feeding the cows when all of them are hungry.</summary>
public sealed class TipFeedCows(TipData data) : CowTip(data, TipTexts.FeedCows)
{
    public override bool CanShow => Cowshed?.Recipes is { IsEmpty: true };
}

/// <summary>Suggests buying another cow, until the player has bought one. A click on the text opens the screen of the cowshed.</summary>
public sealed class TipBuyCows(TipData data) : CowTip(data, TipTexts.BuyCows)
{
    public override bool IsActual => base.IsActual && !Recipes.InstanceReadonly.AnySlotBought(GlobalConfigs.Instance.entities.cowshed);

    public override bool CanShow => BuyCowsTutorial.CanStart;

    public override void Hide(bool complete)
    {
        base.Hide(complete);
        if (complete && IsAnswered && Cowshed is { } cowshed)
            ScreenController.Screen<AnimalsScreen>().Show(cowshed).Forget();
    }
}
