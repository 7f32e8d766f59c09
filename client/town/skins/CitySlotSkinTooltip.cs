using Corvane.Kit;
using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>A building has several looks. After a click it tells its name and what it gives the town; by itself only that there is a new look, or a present to collect.</summary>
public sealed class CitySlotSkinTooltip : BaseCitySlotSkinTooltip
{
    readonly Panel _content;
    readonly LText _caption;
    readonly Badge _new = new("!");
    readonly Image _reward;
    readonly SimpleList _profit;
    bool _isNew, _hasReward;

    public CitySlotSkinTooltip() : this(
        new(Lettering.Plain("", 32)),
        Icons.Image("gift", 76),
        new() { prefab = () => new ProfitView(), With = [new Row { Gap = 18, Align = new(.5f) }] })
    {
    }

    CitySlotSkinTooltip(LText caption, Image reward, SimpleList profit) : this(new() { With = [new Column { Gap = 8, Align = new(.5f) }], Children = [caption, profit, reward] }, caption, reward, profit)
    {
    }

    CitySlotSkinTooltip(Panel content, LText caption, Image reward, SimpleList profit) : base(content)
    {
        (_content, _caption, _reward, _profit) = (content, caption, reward, profit);
        _new.Rect.Anchor = Anchor.TopLeft with { Pivot = new(.5f) };
        _new.Rect.Position = new(10, -10);
        _new.Rect.IgnoresLayout = true;
        Bubble.Object.AddChild(_new);
    }

    public override bool AutoHide => IsQuiet;

    /// <summary>What waits for the player doesn't drive away what they are reading.</summary>
    public override bool InfluenceOtherTips => IsQuiet;

    bool IsQuiet => !_isNew && !_hasReward;

    /// <summary>Where nothing waits, there is only its button to click.</summary>
    public override void OnPointerClick(PointerEvent e)
    {
        if (!IsQuiet)
            base.OnPointerClick(e);
    }

    public bool IsShown(bool isNew, bool hasReward) => Shown && (_isNew, _hasReward) == (isNew, hasReward);

    /// <param name="slot">What it stands over.</param>
    /// <param name="isNew">The player has a look that they haven't been shown yet.</param>
    /// <param name="hasReward">There is a present to collect.</param>
    public Task Show(CitySlotBehaviour slot, bool isNew, bool hasReward)
    {
        (_isNew, _hasReward) = (isNew, hasReward);
        _content.Object.Active = IsQuiet || hasReward;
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
