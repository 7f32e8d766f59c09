using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>The card of a perk. It shows the perk's effect, and which stage raises the perk's level. A click explains the perk.</summary>
public sealed class SeasonPassPerkView : UIComponent, IDataView<PerkViewData>
{
    const float Width = 258, Height = 780, Middle = Width / 2;

    static readonly Lkey maxReached = "As good as it gets";
    static readonly Lkey currentEffect = "Active";

    /// <summary>The descriptions of the perks' effects. The placeholder [0] stands for the amount.</summary>
    internal static readonly LkeyCollection<PerkType, LString> DescText = new()
    {
        { PerkType.StorageLimit, "Room in the barn: [0]" },
        { PerkType.BlastEnergyLimit, "Gloves for the sorting yard: [0]" },
        { PerkType.BuildDuration, "Time to build: [0]" },
        { PerkType.OrderMoney, "Coins for orders: [0]" },
        { PerkType.FieldDuration, "Time for crops to ripen: [0]" },
    };

    static readonly Color[] Papers = [Color.Hex(0xE2574C), Color.Hex(0xF5B134), Color.Hex(0x69B23E), Color.Hex(0x4C9BD6)];

    readonly ShapeImage _lantern = new() { TakesPointers = false }, _card = new() { Shape = new BlockShape(Palette.Card, 24, 7), TakesPointers = false };
    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false };
    readonly Label _effectText = Lettering.Plain("", 50).Centred(),
        _titleText = Lettering.Plain("", 29).Centred(1.05f),
        _descText = Lettering.Plain("", 22, Palette.Mocha).Centred(1.05f);
    readonly SeasonStageSectionIcon _sectionIcon = new(54);
    readonly Label _stageNumText = Lettering.Plain("", 32);
    readonly Pill _stagePanel;
    readonly UIComponent _maxMark = Badge.Sign("star", Tone.Honey, 24);

    public SeasonPassPerkView()
    {
        Rect.Size = new(Width, Height);
        _stagePanel = new(51, _sectionIcon, _stageNumText);
        (_descText.Wraps, _descText.MinFontSize, _titleText.MinFontSize) = (true, 18, 20);
        _card.Add(
            _effectText.Around(Middle, 42, 230, 54),
            _titleText.Around(Middle, 84, 240, 34),
            _descText.Around(Middle, 128, 236, 54),
            _maxMark.Around(Width - 8, 8));
        With = [new Button { Clicked = () => Object.GetAbove<SeasonPassPerksTab>()?.ShowTooltip(this) }, new TouchArea()];
        this.Add(_lantern, _icon, _card, _stagePanel);
    }

    public PerkViewData Data { get; private set; } = null!;

    /// <summary>The part of the view that describes the perk's effect.</summary>
    public UIComponent Card => _card;

    public void SetData(PerkViewData data)
    {
        Data = data;
        int index = Object.SiblingIndex;
        float y = 320 + (index % 2 == 0 ? 0 : 44);
        _lantern.Shape = new PaperLanternShape(Papers[index % Papers.Length], data.IsActive);
        _lantern.Around(Middle, y, 256, 250);
        _icon.Sprite = App.Assets.Get<Sprite>(data.perk.icon.guid);
        _icon.Around(Middle, y, 150, 150);
        (_icon.Material, _icon.Color) = (data.IsActive ? null : Grey.Material, Color.White.Fade(data.IsActive ? 1 : .65f));
        _card.Around(Middle, y + 268, Width, 166);
        _effectText.Localized(data.GetAmount());
        _effectText.Color = data.IsActive ? Tone.Leaf.Ink : Palette.Mocha;
        _titleText.Localized(data.perk.caption);
        _descText.Localized(data.IsMaxLevel ? maxReached : data.IsActive ? currentEffect : data.GetDescText());
        _maxMark.Object.Active = data.IsMaxLevel;
        // Without the golden pass, no stage raises the perk's level, so none is shown.
        _stagePanel.Object.Active = data.CanUpgrade && data.NextStage != null;
        if (data.NextStage is { } next)
            (_stageNumText.Text, _sectionIcon.Section) = ($"{next.index}", next.section);
        _stagePanel.Around(Middle, y + 368);
    }
}
