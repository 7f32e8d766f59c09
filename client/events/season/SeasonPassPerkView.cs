namespace Corvane.Gui.Events;

/// <summary>A perk of the season: a paper lantern, and below it a card with the perk's effect. A click explains the perk.</summary>
public sealed class SeasonPassPerkView : UIComponent, IDataView<PerkViewData>
{
    /// <summary>The width of the card, and the height of the tab. Clicks above and below the lantern also count.</summary>
    const float Width = 258, Height = 780;

    /// <summary>The distance from the top of the view to the lantern. Every second lantern hangs lower.</summary>
    const float HighY = 195, LowY = 239;

    static readonly Lkey maxReached = "As good as it gets";
    static readonly Lkey currentEffect = "Active";

    /// <summary>The descriptions of the perks' effects, for <see cref="PerkViewData"/>. The placeholder [0] stands for the amount.</summary>
    /// <remarks>They stay here because their keys contain the name of this class.</remarks>
    internal static readonly LkeyCollection<PerkType, LString> DescText = new()
    {
        { PerkType.StorageLimit, "Room in the barn: [0]" },
        { PerkType.BlastEnergyLimit, "Gloves for the sorting yard: [0]" },
        { PerkType.BuildDuration, "Time to build: [0]" },
        { PerkType.OrderMoney, "Coins for orders: [0]" },
        { PerkType.FieldDuration, "Time for crops to ripen: [0]" },
    };

    /// <summary>The colours of the lanterns, which alternate.</summary>
    static readonly Color[] Papers = [Color.Hex(0xE2574C), Color.Hex(0xF5B134), Color.Hex(0x69B23E), Color.Hex(0x4C9BD6)];

    readonly Color _paper;
    readonly ShapeImage _lantern = new() { TakesPointers = false }, _card = new BlockShape(Palette.Card, 24, 7).Drawn();
    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false };
    readonly Label _effectText = Lettering.Plain("", 50).Centred(),
        _titleText = Lettering.Plain("", 29).Centred(1.05f, smallest: 20),
        _descText = Lettering.Plain("", 22, Palette.Mocha).Centred(1.05f, smallest: 18);
    readonly UIComponent _maxMark = Badge.Sign("star", Tone.Honey, 24);
    readonly Pill _stagePanel;
    readonly SeasonStageSectionIcon _sectionIcon = new(54);
    readonly Label _stageNumText = Lettering.Plain("", 32);

    /// <param name="index">The index of the view in its list. It decides the colour and the height of the lantern.</param>
    public SeasonPassPerkView(int index, Action<SeasonPassPerkView> clicked)
    {
        _paper = Papers[index % Papers.Length];
        _lantern.Add(_icon.Sized(150, 150).On(Anchor.Center));
        var texts = new Column { Align = new(.5f, 1), Children = [_effectText.Sized(230, 54), _titleText.Sized(240, 34), _descText.Sized(236, 54)] };
        _stagePanel = new(51, _sectionIcon, _stageNumText);
        _card.Add(texts.In(Anchor.Fill, new(0, 14, 0, 0)), _maxMark.On(Anchor.TopRight, 8, 8), _stagePanel.On(Anchor.Bottom, y: -17));
        var hanging = new Column { Gap = 60, Align = new(.5f, 1), Children = [_lantern.Sized(256, 250), _card.Sized(Width, 166)] };
        Rect.Size = new(Width, Height);
        With = [new Button { Clicked = () => clicked(this) }, new TouchArea()];
        Children = [hanging.In(Anchor.Fill, new(0, index % 2 == 0 ? HighY : LowY, 0, 0))];
    }

    public PerkViewData Data { get; private set; } = null!;

    public UIComponent Card => _card;

    public void SetData(PerkViewData data)
    {
        Data = data;
        _lantern.Shape = new PaperLanternShape(_paper, IsLit: data.IsActive);
        _icon.Sprite = App.Assets.Get<Sprite>(data.perk.icon.guid);
        _icon.Material = data.IsActive ? null : Grey.Material;
        _icon.Color = data.IsActive ? Color.White : Color.White.Fade(.65f);
        _effectText.Color = data.IsActive ? Tone.Leaf.Ink : Palette.Mocha;
        _effectText.Localized(data.GetAmount());
        _titleText.Localized(data.perk.caption);
        _descText.Localized(data.IsMaxLevel ? maxReached : data.IsActive ? currentEffect : data.GetDescText());
        _maxMark.Object.Active = data.IsMaxLevel;
        // Without the golden pass, no stage raises the perk's level.
        var nextStage = data.CanUpgrade ? data.NextStage : null;
        _stagePanel.Object.Active = nextStage != null;
        _stageNumText.Text = $"{nextStage?.index}";
        _sectionIcon.Section = nextStage?.section ?? default;
    }
}
