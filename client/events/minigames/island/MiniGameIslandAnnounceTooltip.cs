using Corvane.Gui.World;
using Corvane.World;

namespace Corvane.Gui.Events;

/// <summary>The tooltip over the event island. Announces the next event, describes it after a click, and invites the player once it has started.</summary>
public sealed class MiniGameIslandAnnounceTooltip : ClickableEntityTooltip
{
    static readonly Lkey Started = "Come and play!";
    static readonly Lkey<LString> StartsIn = "Starts in [0]";

    readonly Image _announceIcon = new() { KeepsAspect = true, TakesPointers = false, Rect = { PreferredWidth = 110, PreferredHeight = 110 } };
    readonly Panel _host = new() { Rect = { PreferredWidth = 100, PreferredHeight = 100 } };
    readonly Label _name = Lettering.Plain("", 36), _words = Lettering.Sentence("", 26, Tone.Leaf.Ink).WrappedAt(380);
    readonly TimeLabel _announceTimer = new("", Palette.Cocoa, 36);
    EventData? _event;
    Topic _topic;

    public MiniGameIslandAnnounceTooltip()
    {
        var words = new Column { Gap = 4, Align = new(0, .5f), FitsWidth = true, FitsHeight = true, Children = [_name, _words, _announceTimer] };
        var content = new Row { Gap = 16, Align = new(.5f), FitsWidth = true, FitsHeight = true, Children = [_announceIcon, _host, words] };
        Children = [new Bubble(content) { Padding = new(22, 16, 30, 20), TailLength = 26, With = [new TouchArea()] }.OverCenter()];
    }

    enum Topic { Announcement, Description, Invitation }

    /// <summary>Whether the tooltip closes when the player presses something else. The announcement and the invitation stay open.</summary>
    public override bool AutoHide => _topic == Topic.Description;

    /// <summary>Whether opening the tooltip closes others. The announcement and the invitation open automatically, so they leave others open.</summary>
    public override bool InfluenceOtherTips => _topic == Topic.Description;

    /// <summary>Opens the tooltip, or changes its topic if it is already open.</summary>
    /// <param name="isAnnounceInfo">Whether to describe the event instead of only announcing it. Ignored once the event has started.</param>
    public Task Show(EntityBehaviour slot, EventData data, Timestamp start, bool isAnnounceInfo)
    {
        Topic? shown = Shown && _event == data ? _topic : null;
        // The island also calls this method when promotions change. The description must then stay, because the player may be reading it.
        bool isDescribed = isAnnounceInfo || shown == Topic.Description;
        var topic = start.Passed ? Topic.Invitation : isDescribed ? Topic.Description : Topic.Announcement;
        if (topic == shown)
            return Task.CompletedTask;
        _event = data;
        _topic = topic;
        Fill(data, start);
        return Show(slot);
    }

    /// <summary>Fills all parts of the tooltip, and shows those that belong to its topic.</summary>
    void Fill(EventData data, Timestamp start)
    {
        var host = (data as TLEEventData)?.awardData.Character;
        _host.Refill(host == null ? [] : [new Portrait(App.Assets.Get<Sprite>(host.icon.guid), Color.Hex(0x7CC7BE), 50)]);
        _announceIcon.Show(data.icon.GetSprite());
        _name.Localized(data.caption);
        _words.Localized(_topic == Topic.Invitation ? Started : data.description);
        _announceTimer.Localized(StartsIn[new LTimeLeft(start, isShort: true)]);
        UIComponent[] visible = _topic switch
        {
            Topic.Announcement => [_announceIcon, _announceTimer],
            Topic.Description => [_host, _name, _words, _announceTimer],
            _ => [_host, _name, _words],
        };
        foreach (var part in (UIComponent[])[_announceIcon, _host, _name, _words, _announceTimer])
            part.Object.Active = visible.Contains(part);
    }
}
