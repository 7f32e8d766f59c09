using Corvane.Events;
using Corvane.Gui.Farm;

namespace Corvane.Gui.Events;

/// <summary>Marks a decoration in the shop as an award of the season. The button takes the player to the award on the season's screen.</summary>
public sealed class SeasonPassPanel : BaseEntityPanel
{
    static readonly Lkey InSeason = "Season prize";

    readonly LText _title = NewTitle();

    /// <summary>The decoration on the card. Null if the shop sells it, so that it isn't an award.</summary>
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
        _awardShopData = card.ShopData as AwardedDecorItem;
        // If the player already has the decoration in storage, the card offers to place it instead.
        Object.Active = _awardShopData is { awardType: AwardedDecorItem.AwardType.SeasonPass } && !card.FromInventory;
        _title.text = GetTitle(card);
    }

    /// <summary>Opens the season's screen with an arrow that points at the award. Called when the shop has closed. The season may have ended by then.</summary>
    async Task ShowAward()
    {
        if (_awardShopData == null || SeasonPass.InstanceReadonly?.progress is not { completed: false } season)
            return;
        var award = season.GetAvailableAward(ItemStack.FarmDecor(_awardShopData.DecorData, 1));
        if (award != null && GameSceneSeasonPass.Get() is { } scene)
            await scene.ShowAward(award);
    }
}
