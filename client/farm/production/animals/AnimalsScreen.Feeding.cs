using Corvane.Gui.Spending;
using Corvane.Spending;

namespace Corvane.Gui.Farm;

// Feeds the animals: one by one while the player drags a feed over their cards, or all hungry ones when the player clicks the feed.
public sealed partial class AnimalsScreen
{
    static readonly Lkey NobodyIsHungry = "Nobody is hungry now";

    /// <summary>The card over which the player is holding the feed, or null.</summary>
    AnimalUIItemView? _under;

    /// <summary>The feed that the player is holding, or null.</summary>
    public IFarmProductionTool? Feed => DragActive ? currentTool : null;

    protected override bool NeedsTip(IFarmProductionTool tool) => true;

    protected override void ClickTool(ProductionItemView view) => (view.HasPlus ? ShowSource(view.Tool!.Data!.cost[0]) : FeedAll(view)).Forget();

    protected override void OnStartDragInternal()
    {
        _under = null;
        SetActiveTool(true);
    }

    protected override void OnDragInternal(Vector2 point)
    {
        var from = ToolPosition;
        // Tests points in between, because a fast pointer moves far between two frames.
        int steps = 1 + (int)(Vector2.Distance(from, point) / PathStep);
        for (int i = 1; i <= steps; i++)
            PassOver(Vector2.Lerp(from, point, i / (float)steps));
    }

    void PassOver(Vector2 point)
    {
        var animal = Locked ? null : GUIUtils.GetUnderMouseElement<AnimalUIItemView>(point);
        if (animal == _under)
            return;
        _under = animal;
        if (animal?.CanApply(Feed) == true)
            FeedAnimal(animal.SlotId).Forget();
        else
            animal?.Refuse();
    }

    protected override Task OnEndDragInternal()
    {
        SetActiveTool(false);
        return base.OnEndDragInternal();
    }

    /// <summary>Tells all animals, on their cards and in the pen, whether the player is holding feed.</summary>
    void SetActiveTool(bool active)
    {
        foreach (var animal in Animals)
            animal.SetActiveTool(active);
        foreach (var animal in Entity.Slots)
            animal.SetActiveTool(active);
        PlaceTip();
    }

    async Task<bool> FeedAnimal(int slot)
    {
        using (Lock())
            return await currentTool!.Apply(Entity, slot);
    }

    /// <summary>Feeds as many hungry animals as the player has feed for.</summary>
    async Task FeedAll(ProductionItemView view)
    {
        if (view.Tool is not { } feed || Locked)
            return;
        if (!feed.CanUse || !Host.CanStart)
        {
            view.Refuse();
            SoundConfig.C.notPossible.PlayOnceInUI();
            Tip.Object.Active = false;
            _refusal.Show(view.Rect, GetRefusal(feed));
            return;
        }
        StartTool(feed);
        using var end = new Finally(EndDrag);
        // Without any feed, the first animal is enough to offer the player some.
        int most = Math.Max(1, feed.Count ?? 1);
        foreach (var animal in Animals.Where(animal => animal.CanApply(feed)).Take(most).ToArray())
        {
            bool isFed = await FeedAnimal(animal.SlotId);
            if (!isFed)
                break;
        }
    }

    /// <summary>Returns the reason why the player can't give a feed to any animal.</summary>
    static LString GetRefusal(IFarmProductionTool feed) =>
        feed.CanUse ? NobodyIsHungry
        : feed.RequiredLevel > 0 ? ProductionItemTooltip.LevelIsRequired[feed.RequiredLevel]
        : NotEnoughResourcesPopup.GetGoldenFeed;

    async Task ShowSource(ItemStack feed)
    {
        await ScreenController.Instance.PopScreen(this);
        await ItemFinderUtils.ShowItemStackAvailableSource(feed, screenType, ItemFinderUtils.SearchFilter.Everywhere, needTap: true);
    }
}
