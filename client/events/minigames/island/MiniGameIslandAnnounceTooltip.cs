using Corvane.Gui.World;
using Corvane.World;

namespace Corvane.Gui.Events;

/// <summary>The tooltip over the event island. It says which event starts there, and when.</summary>
public sealed class MiniGameIslandAnnounceTooltip : ClickableEntityTooltip
{
    static readonly Lkey Started = "Come and play!";
    static readonly Lkey<LString> StartsIn = "Starts in [0]";

    readonly Image _announceIcon = new() { KeepsAspect = true, TakesPointers = false, Rect = { PreferredWidth = 110, PreferredHeight = 110 } };
    readonly Panel _host = new() { Rect = { PreferredWidth = 100, PreferredHeight = 100 } };
    readonly TimeLabel _announceTimer = new("", Palette.Cocoa, 36);
    readonly Label _name = Lettering.Plain("", 36), _words = Lettering.Sentence("", 26, Tone.Leaf.Ink).WrappedAt(380);
    EventData? _event;
    Look _look;

    public MiniGameIslandAnnounceTooltip()
    {
        var words = new Column { Gap = 4, Align = new(0, .5f), FitsWidth = true, FitsHeight = true, Children = [_name, _words, _announceTimer] };
        var content = new Row { Gap = 16, Align = new(.5f), FitsWidth = true, FitsHeight = true, Children = [_announceIcon, _host, words] };
        Message = new Bubble(content) { Padding = new(22, 16, 30, 20), TailLength = 26, With = [new TouchArea()] }.OverCenter();
        Children = [Message];
    }

    enum Look
    {
        /// <summary>The event's icon and the time until it starts.</summary>
        Short = 0,

        /// <summary>The event's host, name and description, and the time until it starts.</summary>
        Description = 1,

        /// <summary>The event's host and name, and an invitation to play.</summary>
        Started = 2,
    }

    public Bubble Message { get; }

    /// <summary>Whether the tooltip closes when the player clicks elsewhere. True only while it shows the long description.</summary>
    public override bool AutoHide => _look == Look.Description;

    public override bool InfluenceOtherTips => _look == Look.Description;

    /// <param name="isAnnounceInfo">Whether to describe the event. Ignored once the event has started.</param>
    public Task Show(EntityBehaviour slot, EventData data, Timestamp start, bool isAnnounceInfo)
    {
        var look = start.Passed ? Look.Started : isAnnounceInfo ? Look.Description : Look.Short;
        // Updates ask for the short text. They mustn't replace the description while the player reads it.
        bool keepsText = _look == look || _look == Look.Description && look == Look.Short;
        if (Shown && _event == data && keepsText)
            return Task.CompletedTask;
        _event = data;
        _look = look;
        SetHost(data);
        _announceIcon.Show(data.icon.GetSprite());
        _announceTimer.Localized(StartsIn[new LTimeLeft(start, isShort: true)]);
        _name.Localized(data.caption);
        _words.Localized(look == Look.Started ? Started : data.description);
        _words.Wraps = look == Look.Description;
        _announceIcon.Object.Active = look == Look.Short;
        _host.Object.Active = _name.Object.Active = _words.Object.Active = look != Look.Short;
        _announceTimer.Object.Active = look != Look.Started;
        return Show(slot);
    }

    void SetHost(EventData data)
    {
        _host.Object.DestroyChildren();
        if ((data as TLEEventData)?.awardData.characterData is { } host)
            _host.Add(new Portrait(App.Assets.Get<Sprite>(host.icon.guid), Color.Hex(0x7CC7BE), 50));
    }
}
