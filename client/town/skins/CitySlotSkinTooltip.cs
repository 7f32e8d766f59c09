using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>The tooltip of a building that can have skins. It describes the building after a click, or announces a reward or a new skin.</summary>
public sealed class CitySlotSkinTooltip : BaseCitySlotSkinTooltip
{
    /// <summary>The building's name, and the population and prosperity that it gives.</summary>
    readonly Column _description = new() { Gap = 8, Align = new(.5f) };
    readonly LText _caption = new(Lettering.Plain("", 32));
    readonly SimpleList _profit = new() { prefab = () => new ProfitView(), With = [new Row { Gap = 18, Align = new(.5f) }] };
    readonly Image _reward = Icons.Image("gift", 76);
    readonly Badge _new = new("!");
    Topic _topic;

    public CitySlotSkinTooltip()
    {
        _description.Add(_caption, _profit);
        Content.Add(_description, _reward);
        _new.Rect.IgnoresLayout = true;
        Bubble.Add(_new.On(Anchor.TopLeft, 10, 10));
    }

    enum Topic { Building, NewSkin, Reward }

    /// <summary>Whether the tooltip closes when the player presses something else. Announcements stay open.</summary>
    public override bool AutoHide => !IsAnnouncement;

    /// <summary>Whether opening the tooltip closes others. Announcements open automatically, while the player may be reading another tooltip.</summary>
    public override bool InfluenceOtherTips => !IsAnnouncement;

    bool IsAnnouncement => _topic != Topic.Building;

    /// <summary>Passes a click on an announcement on to the building. Otherwise, only the button of the tooltip reacts.</summary>
    public override void OnPointerClick(PointerEvent e)
    {
        if (IsAnnouncement)
            base.OnPointerClick(e);
    }

    /// <summary>Opens the tooltip, or changes its topic if it is already open.</summary>
    /// <param name="isNew">Whether to announce a new skin. Ignored if there is a reward.</param>
    /// <param name="hasReward">Whether to announce the next reward of the building's skins. The player must be able to collect it.</param>
    public Task Show(CitySlotBehaviour slot, bool isNew, bool hasReward)
    {
        var topic = hasReward ? Topic.Reward : isNew ? Topic.NewSkin : Topic.Building;
        if (Shown && topic == _topic)
            return Task.CompletedTask;
        _topic = topic;
        _description.Object.Active = topic == Topic.Building;
        _reward.Object.Active = topic == Topic.Reward;
        _new.Object.Active = topic == Topic.NewSkin;
        // The mark for a new skin is on the edge of the bubble, so there is nothing beside the button.
        Content.Object.Active = topic != Topic.NewSkin;
        if (topic == Topic.Building)
            Describe(slot);
        else if (topic == Topic.Reward)
            _reward.Sprite = slot.skinReward.NearRewardSkin.rewardInfo.item.GetIconSprite();
        return Show(slot);
    }

    void Describe(CitySlotBehaviour slot)
    {
        _caption.text = slot.GetName();
        ProfitInfo[] profit = slot is CityBuildingBehaviour building ? [.. building.GetProfitInfo()] : [];
        _profit.Object.Active = profit.Length > 0;
        _profit.SetData(profit);
    }
}
