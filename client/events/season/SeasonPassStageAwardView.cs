using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>A lamp of the season's road with its awards. Beside the last one that burns stands who lights them.</summary>
public sealed class SeasonPassStageAwardView : UIComponent, IDataView<SeasonPassStageAwardView.StageAwardData>
{
    const float Height = 780, Width = 206, WidthLocked = 346, Ground = 724, Middle = Width / 2;

    static readonly Tone Bronze = new(Color.Hex(0xD08F58), Color.Hex(0xF0C297), Color.Hex(0x9C5F30), Tone.Honey.Ink);
    static readonly Tone Silver = new(Color.Hex(0xC9D3DE), Color.Hex(0xF4F8FB), Color.Hex(0x8795A6), Tone.Sky.Ink);
    static readonly Tone Diamond = new(Color.Hex(0x7FD6EE), Color.Hex(0xE2FBFF), Color.Hex(0x3D9FC0), Tone.Sky.Ink);

    readonly ShapeImage _lamp = new() { TakesPointers = false }, _wire = new() { TakesPointers = false };
    readonly Label _stageText = Lettering.Outlined("", 42);
    readonly Figure _walker = new(App.Assets.Get<Sprite>("victoria"), 440) { IsMirrored = true };
    readonly Amount _missing = new("seasonPoint", "", 38);
    readonly Bubble _bubble;

    public SeasonPassStageAwardView()
    {
        Rect.Size = new(Width, Height);
        _bubble = new(_missing) { Padding = new(22, 16), TailLength = 24 };
        this.Add(_wire, _lamp.Around(Middle, 300 + (Ground - 300) / 2, 110, Ground - 300), _stageText.Around(Middle, 380),
            GoldenView.Around(Middle, 200, 156, 156), SimpleView.Around(Middle, 556, 156, 156), _walker.OnFoot(290, 768), _bubble);
        _bubble.Over(276, 330);
    }

    public SeasonPassAwardView SimpleView { get; } = new();

    public SeasonPassAwardView GoldenView { get; } = new();

    /// <summary>Who lights the lamps, as soon as their picture is there.</summary>
    public Sprite Person { set => _walker.Person = value; }

    public void SetData(StageAwardData data)
    {
        float width = data.showLocker ? WidthLocked : Width;
        Rect.Size = new(width, Height);
        _wire.Shape = new GarlandShape(data.wire);
        _wire.Object.Active = !data.isLast;
        _wire.At(Middle + 54, 340, width - 108, data.showLocker ? 34 : 20);
        _lamp.Shape = new LampShape(data.section switch
        {
            SeasonPassAwardData.Section.Silver => Silver,
            SeasonPassAwardData.Section.Gold => Tone.Honey,
            SeasonPassAwardData.Section.Diamond => Diamond,
            _ => Bronze,
        }, data.completed);
        // The first lamp burns from the start, so it has no number.
        _stageText.Text = data.stageIndex == 0 ? "" : $"{data.stageIndex}";
        _stageText.WithOutline(data.completed ? Tone.Honey.Ink : Color.Hex(0x2F3A78));
        _walker.Object.Active = _bubble.Object.Active = data.showLocker;
        _missing.Text = $"{data.missingPoints}";
        SimpleView.SetData(data.simpleAward);
        GoldenView.SetData(data.goldenAward);
    }

    /// <param name="simpleAward">For everybody.</param>
    /// <param name="goldenAward">For those with a ticket.</param>
    /// <param name="stageIndex">Counts the lamps.</param>
    /// <param name="section">The part of the road.</param>
    /// <param name="completed">It burns.</param>
    /// <param name="showLocker">The player works on the next one.</param>
    /// <param name="wire">How much of the way to the next one is lit, from 0 to 1.</param>
    /// <param name="missingPoints">For the next one.</param>
    /// <param name="isLast">No other follows.</param>
    public sealed record StageAwardData(SeasonPassAwardView.AwardItemBaseData simpleAward, SeasonPassAwardView.AwardItemBaseData goldenAward,
        int stageIndex, SeasonPassAwardData.Section section, bool completed, bool showLocker, float wire, int missingPoints, bool isLast);
}
