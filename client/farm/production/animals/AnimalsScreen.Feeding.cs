using Corvane.Gui.Spending;
using Corvane.Spending;

namespace Corvane.Gui.Farm;

// Feeds the animals: one by one while the player drags a feed over their cards, or all hungry ones when the player clicks the feed.
public sealed partial class AnimalsScreen
{
    static readonly Lkey NobodyIsHungry = "Nobody is hungry now";

    /// <summary>The card over which the player is holding the feed, or null.</summary>
    AnimalUIItemView? _cardUnderFeed;

    protected override bool NeedsTip(IFarmProductionTool tool) => true;

    protected override void ClickTool(ProductionItemView tile)
    {
        var feed = tile.Tool!;
        bool canFeed = feed.CanUse && Host.CanStart;
        // The plus sign marks golden feed that has run out.
        if (tile.HasPlus)
            ShowSource(feed.Data!.cost[0]).Forget();
        else if (canFeed && !Locked)
            FeedAll(feed).Forget();
        else if (!Locked)
            Refuse(tile, feed);
    }

    protected override void OnStartDragInternal()
    {
        _cardUnderFeed = null;
        SetActiveTool(true);
    }

    protected override void OnDragInternal(Vector2 point)
    {
        var from = ToolPosition;
        // Also checks points in between, so that a fast pointer skips no card.
        float interval = AnimalUIItemView.Width / 2 * Object.Get<Canvas>()!.ScaleFactor;
        int steps = 1 + (int)(Vector2.Distance(from, point) / interval);
        for (int i = 1; i <= steps; i++)
            PassOver(Vector2.Lerp(from, point, i / (float)steps));
    }

    /// <summary>Feeds the animal whose card the feed has just reached, or shakes the card if that isn't possible.</summary>
    void PassOver(Vector2 point)
    {
        var card = Locked ? null : GUIUtils.GetUnderMouseElement<AnimalUIItemView>(point);
        if (card == _cardUnderFeed)
            return;
        _cardUnderFeed = card;
        if (card?.CanApply(currentTool) == true)
            Feed(card).Forget();
        else
            card?.Refuse();
    }

    protected override Task OnEndDragInternal()
    {
        SetActiveTool(false);
        return base.OnEndDragInternal();
    }

    /// <summary>Tells all animals, on their cards and in the pen, whether the player is holding feed.</summary>
    void SetActiveTool(bool active)
    {
        foreach (var card in Animals)
            card.SetActiveTool(active);
        foreach (var animal in Entity.Slots)
            animal.SetActiveTool(active);
        UpdateTip();
    }

    /// <summary>Gives the current feed to an animal. Returns whether the player can go on with the next one.</summary>
    async Task<bool> Feed(AnimalUIItemView card)
    {
        using (Lock())
            return await currentTool.Apply(Entity, card.SlotId);
    }

    /// <summary>Feeds as many hungry animals as the player has feed for.</summary>
    async Task FeedAll(IFarmProductionTool feed)
    {
        StartTool(feed);
        using var end = new Finally(EndDrag);
        // Without any feed, the first animal is enough to offer the player some.
        int most = Math.Max(1, feed.Count ?? 1);
        foreach (var card in Animals.Where(card => card.CanApply(feed)).Take(most).ToArray())
        {
            bool canGoOn = await Feed(card);
            if (!canGoOn)
                break;
        }
    }

    /// <summary>Tells the player why no animal can get this feed.</summary>
    void Refuse(ProductionItemView tile, IFarmProductionTool feed)
    {
        tile.Refuse();
        SoundConfig.C.notPossible.PlayOnceInUI();
        Tip.Object.Active = false;
        LString reason = feed.CanUse ? NobodyIsHungry
            : feed.RequiredLevel > 0 ? ProductionItemTooltip.LevelIsRequired[feed.RequiredLevel]
            : NotEnoughResourcesPopup.GetGoldenFeed;
        _refusal.Show(tile.Rect, reason);
    }

    async Task ShowSource(ItemStack feed)
    {
        await ScreenController.Instance.PopScreen(this);
        await ItemFinderUtils.ShowItemStackAvailableSource(feed, screenType, ItemFinderUtils.SearchFilter.Everywhere, needTap: true);
    }
}
