using Corvane.Events;
using Corvane.Gui.Farm;

namespace Corvane.Gui.Events;

/// <summary>Marks a decoration in the shop as an award of the season. The button takes the player to the award on the season's screen.</summary>
public sealed class SeasonPassPanel : BaseEntityPanel
{
    static readonly Lkey InSeason = "Season prize";

    readonly LText _title = NewTitle();
    AwardedDecorItem? _awardShopData;

    public SeasonPassPanel()
    {
        Button = AtLowerEdge(new BlockButton(Tone.Honey, radius: 22) { FontSize = 30, Clicked = () => ShowAward().Forget() }.Localized(InSeason));
        Children = [_title, Button];
    }

    public BlockButton Button { get; }

    public override void SetData(ShopEntityItemView card)
    {
        _awardShopData = card.ShopData as AwardedDecorItem;
        Object.Active = _awardShopData is { awardType: AwardedDecorItem.AwardType.SeasonPass } && !card.FromInventory;
        _title.text = GetTitle(card);
    }

    Task ShowAward() => ScreenController.LeaveFor(() =>
        SeasonPass.InstanceReadonly is { IsActiveNotCompleted: true, progress: { } season } && GameSceneSeasonPass.Get() is { } scene
            && season.GetAvailableAward(ItemStack.FarmDecor(_awardShopData!.DecorData, 1)) is { } award ? scene.ShowAward(award) : Task.CompletedTask);
}
