using Corvane.Events;
using Corvane.Gui.Farm;

namespace Corvane.Gui.Events;

/// <summary>The layer of a shop card for a decoration that is an award of the season. Shows its name, and a button that leads to the award.</summary>
public sealed class SeasonPassPanel : BaseEntityPanel
{
    static readonly Lkey InSeason = "Season prize";

    readonly LText _title = NewTitle();

    /// <summary>The decoration on the card, or null if this layer is hidden.</summary>
    AwardedDecorItem? _awardShopData;

    public SeasonPassPanel()
    {
        var button = new BlockButton(Tone.Honey, radius: 22) { FontSize = 30, Clicked = () => ScreenController.LeaveFor(ShowAward).Forget() };
        Button = AtLowerEdge(button.Localized(InSeason));
        Children = [_title, Button];
    }

    public BlockButton Button { get; }

    public override void SetData(ShopEntityItemView card)
    {
        var decor = card.ShopData as AwardedDecorItem;
        bool isSeasonAward = decor?.awardType == AwardedDecorItem.AwardType.SeasonPass;
        // If the player already has the decoration in storage, the card offers to place it instead.
        _awardShopData = isSeasonAward && !card.FromInventory ? decor : null;
        Object.Active = _awardShopData != null;
        _title.text = GetTitle(card);
    }

    /// <summary>Points at the award on the season's screen. Called when the shop has closed. If the season has ended by then, nothing opens.</summary>
    async Task ShowAward()
    {
        if (_awardShopData == null || SeasonPass.InstanceReadonly?.progress is not { completed: false } season)
            return;
        var award = season.GetAvailableAward(ItemStack.FarmDecor(_awardShopData.DecorData, 1));
        if (award != null && GameSceneSeasonPass.Get() is { } scene)
            await scene.ShowAward(award);
    }
}
