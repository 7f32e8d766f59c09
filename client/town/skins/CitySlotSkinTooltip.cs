using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>The tooltip of a building with several skins. It appears after a click, or automatically when a new skin or a reward is available.</summary>
public sealed class CitySlotSkinTooltip : BaseCitySlotSkinTooltip
{
    readonly LText _caption = new(Lettering.Plain("", 32));
    readonly Badge _new = new("!");
    readonly Image _reward = Icons.Image("gift", 76);
    readonly SimpleList _profit = new() { prefab = () => new ProfitView(), With = [new Row { Gap = 18, Align = new(.5f) }] };
    bool _isNew, _hasReward;

    public CitySlotSkinTooltip()
    {
        Content.Add(_caption, _profit, _reward);
        _new.Rect.IgnoresLayout = true;
        Bubble.Add(_new.On(Anchor.TopLeft, 10, 10));
    }

    public override bool AutoHide => IsQuiet;

    /// <summary>Whether opening this tooltip closes others.</summary>
    /// <remarks>False if it announces a new skin or a reward, because it then opens automatically, and the player may be reading another tooltip.</remarks>
    public override bool InfluenceOtherTips => IsQuiet;

    bool IsQuiet => !_isNew && !_hasReward;

    /// <summary>Passes a click on to the building, if there is a new skin or a reward. Otherwise, only the button of the tooltip reacts.</summary>
    public override void OnPointerClick(PointerEvent e)
    {
        if (!IsQuiet)
            base.OnPointerClick(e);
    }

    public bool IsShown(bool isNew, bool hasReward) => Shown && (_isNew, _hasReward) == (isNew, hasReward);

    /// <summary>Shows that the player can collect a reward, or has a new skin and hasn't seen the tutorial about it yet.</summary>
    public Task Show(CitySlotBehaviour slot, bool isNew, bool hasReward)
    {
        (_isNew, _hasReward) = (isNew, hasReward);
        Content.Object.Active = IsQuiet || hasReward;
        _caption.Object.Active = IsQuiet;
        _caption.text = slot.GetName();
        _new.Object.Active = isNew && !hasReward;
        _reward.Object.Active = hasReward;
        if (hasReward)
            _reward.Sprite = slot.skinReward.NearRewardSkin.rewardInfo.item.GetIconSprite();
        ProfitInfo[] profit = IsQuiet && slot is CityBuildingBehaviour building ? [.. building.GetProfitInfo()] : [];
        _profit.Object.Active = profit.Length > 0;
        _profit.SetData(profit);
        return Show(slot);
    }
}
