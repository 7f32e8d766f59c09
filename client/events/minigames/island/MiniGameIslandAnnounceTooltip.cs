using Corvane.Gui.World;
using Corvane.Kit;
using Corvane.World;

namespace Corvane.Gui.Events;

/// <summary>The tooltip over the event island. It says which event starts there, and when.</summary>
public sealed class MiniGameIslandAnnounceTooltip : ClickableEntityTooltip
{
    const float TextWidth = 380;

    static readonly Lkey Started = "Come and play!";
    static readonly Lkey<LString> StartsIn = "Starts in [0]";

    readonly Image _announceIcon = new() { KeepsAspect = true, TakesPointers = false, Rect = { PreferredWidth = 110, PreferredHeight = 110 } };
    readonly Panel _host = new() { Rect = { PreferredWidth = 100, PreferredHeight = 100 } };
    readonly TimeLabel _announceTimer = new("", Palette.Cocoa, 36);
    readonly Label _name = Lettering.Plain("", 36), _words = Lettering.Sentence("", 26, Tone.Leaf.Ink);
    (EventData? Event, bool IsStarted, bool IsInfo) _shown;

    public MiniGameIslandAnnounceTooltip()
    {
        _words.MaxWidth = TextWidth;
        var words = new Panel
        {
            With = [new Column { Gap = 4, Align = new(0, .5f), FitsWidth = true, FitsHeight = true }],
            Children = [_name, _words, _announceTimer]
        };
        Message = new(new Panel
        {
            With = [new Row { Gap = 16, Align = new(.5f), FitsWidth = true, FitsHeight = true }],
            Children = [_announceIcon, _host, words]
        })
        {
            Padding = new(22, 16, 30, 20),
            TailLength = 26,
            With = [new TouchArea()],
            Rect = { Anchor = Anchor.Center with { Pivot = new(.5f, 0) }, Position = new(0, 26) },
        };
        Children = [Message];
    }

    public Bubble Message { get; }

    /// <summary>Whether the tooltip closes when the player clicks elsewhere. True only while it shows the long description.</summary>
    public override bool AutoHide => _shown.IsInfo;

    public override bool InfluenceOtherTips => _shown.IsInfo;

    /// <summary>Shows the tooltip.</summary>
    /// <param name="slot">The island.</param>
    /// <param name="data">The event.</param>
    /// <param name="start">The time at which the event starts.</param>
    /// <param name="isAnnounceInfo">Whether to describe the event. Ignored once the event has started.</param>
    public Task Show(EntityBehaviour slot, EventData data, Timestamp start, bool isAnnounceInfo)
    {
        var state = (data, start.Passed, isAnnounceInfo && !start.Passed);
        // Keeps the long description open when an update asks for the short one.
        if (Shown && (_shown == state || !state.Item3 && _shown == (data, start.Passed, true)))
            return Task.CompletedTask;
        _shown = state;
        SetHost(data);
        _announceIcon.Show(data.icon.GetSprite());
        _announceTimer.Localized(StartsIn[new LTimeLeft(start, isShort: true)]);
        _name.Localized(data.caption);
        _words.Localized(_shown.IsStarted ? Started : data.description);
        _words.Wraps = _shown.IsInfo;
        bool isShort = _shown is { IsStarted: false, IsInfo: false };
        _announceIcon.Object.Active = isShort;
        _host.Object.Active = _name.Object.Active = _words.Object.Active = !isShort;
        _announceTimer.Object.Active = !_shown.IsStarted;
        return Show(slot);
    }

    void SetHost(EventData data)
    {
        _host.Object.DestroyChildren();
        if ((data as TLEEventData)?.awardData.characterData is { } host)
            _host.Add(new Portrait(App.Assets.Get<Sprite>(host.icon.guid), Color.Hex(0x7CC7BE), 50));
    }
}
