using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Streets;
using Corvane.Tutorials;

namespace Corvane.Story;

/// <summary>The base class for tips that appear when all fields are empty, or when all are ripe. The text changes each time the player reads the tip.</summary>
public abstract class FieldTip(TipData data, Lkey[] texts) : Tip(data)
{
    public override bool CanShow => Fields is { Count: > 0 } fields && fields.All(bed => Concerns((bed as ProductionEntityBehaviour)?.Recipes));

    static IReadOnlyList<PlayerEntityBehaviour> Fields => GameScenePlayerMap.Get()?.GetEntities(GlobalConfigs.Instance.entities.field.itemId) ?? [];

    public override Task Show() =>
        ShowCharacter(texts[Math.Min(Tutorial.InstanceReadonly.GetFinishedCount(Data.id), texts.Length - 1)], Fields[0].Object, Pivot.middleTop);

    protected abstract bool Concerns(RecipeHost? bed);
}

/// <summary>Suggests sowing when all fields are empty.</summary>
public sealed class TipSowField(TipData data) : FieldTip(data, TipTexts.SowField)
{
    protected override bool Concerns(RecipeHost? bed) => bed is { IsEmpty: true };
}

/// <summary>Suggests harvesting when all fields are ripe.</summary>
public sealed class TipCollectField(TipData data) : FieldTip(data, TipTexts.CollectField)
{
    protected override bool Concerns(RecipeHost? bed) => bed is { Finished: true };
}

/// <summary>Suggests feeding the cows when all of them are hungry.</summary>
public sealed class TipFeedCows(TipData data) : Tip(data)
{
    public override bool CanShow => BuyCowsTutorial.GetCowshed()?.Recipes is { IsEmpty: true };

    public override Task Show() => ShowCharacter(TipTexts.FeedCows, BuyCowsTutorial.GetCowshed()!.Object, Pivot.middleBottom - new Vector2(0, .1f));
}

/// <summary>Suggests buying another cow. A click on the text opens the screen of the cowshed.</summary>
public sealed class TipBuyCows(TipData data) : Tip(data)
{
    public override bool IsActual => base.IsActual && !Recipes.InstanceReadonly.AnySlotBought(GlobalConfigs.Instance.entities.cowshed);

    public override bool CanShow => BuyCowsTutorial.CanStart;

    public override Task Show() => ShowCharacter(TipTexts.BuyCows, BuyCowsTutorial.GetCowshed()!.Object, Pivot.middleBottom - new Vector2(0, .1f));

    public override void Hide(bool complete)
    {
        base.Hide(complete);
        if (complete && IsAnswered && BuyCowsTutorial.GetCowshed() is { } cowshed)
            ScreenController.Screen<AnimalsScreen>().Show(cowshed).Forget();
    }
}

/// <summary>The base class for tips about the bread in the bakery.</summary>
public abstract class BakeryTip(TipData data, Lkey text) : Tip(data)
{
    protected static ItemData Bread => GlobalConfigs.Instance.items.bread;

    protected static RecipeHostFactory? Oven => Bakery?.Recipes as RecipeHostFactory;

    static FactoryEntityBehaviour? Bakery => GameScenePlayerMap.Get()?.GetEntity(GlobalConfigs.Instance.entities.bakery.itemId) as FactoryEntityBehaviour;

    public override Task Show() => ShowCharacter(text, Bakery!.Object, Pivot.center - new Vector2(0, .4f));
}

/// <summary>Suggests collecting the bread when it is done.</summary>
public sealed class TipCollectBread(TipData data) : BakeryTip(data, TipTexts.CollectBread)
{
    public override bool CanShow => Oven?.HasReady(Bread) == true;
}

/// <summary>Suggests baking bread when the player has the ingredients and the bakery makes none.</summary>
public sealed class TipProduceBread(TipData data) : BakeryTip(data, TipTexts.ProduceBread)
{
    const int Level = 3;

    readonly RecipeData? _recipe = ItemsMap.Instance.GetRecipe(Bread.itemId);

    public override bool CanShow => Inventory.InstanceReadonly.level >= Level && _recipe is { } recipe && Inventory.InstanceReadonly.Enough(recipe.cost)
        && Oven is { } oven && !oven.HasAny(Bread) && !oven.HasReady(Bread);
}

/// <summary>Suggests picking apples, until the player has finished the tutorial about picking them.</summary>
public sealed class TipCollectApple(TipData data) : Tip(data)
{
    bool _isCollected;

    public override bool IsActual => base.IsActual && !Tutorial.InstanceReadonly.IsFinished(TutorialId.TreeCollect);

    public override bool CanShow => FindRipeTree() != null;

    /// <summary>Whether the tip should disappear. One harvested tree is enough, even if others are ripe.</summary>
    public override bool CanHide => _isCollected;

    public override Task Show()
    {
        _isCollected = false;
        EventManager.Instance.AddHandler<CollectItemProductionTool.Collect>(OnCollect);
        return ShowCharacter(TipTexts.CollectApple, FindRipeTree()!.Object, Pivot.middleBottom - new Vector2(.1f, .5f));
    }

    public override void Hide(bool complete)
    {
        EventManager.Instance.RemoveHandler<CollectItemProductionTool.Collect>(OnCollect);
        base.Hide(complete);
    }

    static ProductionEntityBehaviour? FindRipeTree() => GameScenePlayerMap.Get()?.GetEntities(GlobalConfigs.Instance.entities.appleTree.itemId)
        .OfType<ProductionEntityBehaviour>().FirstOrDefault(tree => tree.Recipes is { Finished: true });

    void OnCollect(CollectItemProductionTool.Collect collected) => _isCollected |= collected.Entity.Data.Equals(GlobalConfigs.Instance.entities.appleTree);
}

/// <summary>Suggests collecting grass when the meadow is full of it.</summary>
public sealed class TipCollectGrass(TipData data) : Tip(data)
{
    const int Level = 6;

    public override bool CanShow => Inventory.InstanceReadonly.level >= Level && !GameSceneGrass.CanHaveMore && GameSceneGrass.Get() is { Entities.Count: > 0 };

    public override Task Show() => ShowCharacter(TipTexts.CollectGrass, GameSceneGrass.Get()!.Entities.First().Object, Pivot.bottomLeft - new Vector2(0, .5f));
}

/// <summary>Suggests delivering an order that is ready. Ted says it beside his scooter.</summary>
public sealed class TipCollectOrder(TipData data) : Tip(data)
{
    Action? _undo;
    bool _hasChanged;

    public override bool CanShow => IsWaiting && Orderboard.InstanceReadonly.hasReadyOrder;

    /// <summary>Whether the tip should disappear, because Ted has left or no order is ready any more.</summary>
    /// <remarks>Orders are only checked when the board or the inventory has changed.</remarks>
    public override bool CanHide
    {
        get
        {
            if (!IsWaiting)
                return true;
            bool hasChanged = _hasChanged;
            _hasChanged = false;
            return hasChanged && !Orderboard.InstanceReadonly.hasReadyOrder;
        }
    }

    public override float CanHideDelay => .1f;

    protected override CharacterData CharacterData => GlobalConfigs.Instance.characters.ted;

    protected override bool IsFree => IsWaiting;

    static bool IsWaiting => GameSceneDelivery.Get() is { IsAtRest: true };

    public override Task Show()
    {
        _undo = Inventory.Follow(OnChange) + Orderboard.Follow(OnChange);
        return ShowCharacter(TipTexts.CollectOrder, GameSceneDelivery.Get()!.RiderPosition);
    }

    public override void Hide(bool complete)
    {
        Utils.Take(ref _undo)?.Invoke();
        base.Hide(complete);
    }

    void OnChange() => _hasChanged = true;
}
