using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>A perk: what it does now, and at which lamp it gets better.</summary>
public sealed class SeasonPassPerkView : UIComponent, IDataView<PerkViewData>
{
    const float Width = 258, Height = 780, Middle = Width / 2;

    /// <summary>What perks do.</summary>
    internal static readonly LkeyCollection<PerkType, LString> DescText = new()
    {
        { PerkType.StorageLimit, "Room in the barn: [0]" },
        { PerkType.BlastEnergyLimit, "Tries at the sorting yard: [0]" },
        { PerkType.BuildDuration, "Time to build houses and decorations: [0]" },
        { PerkType.OrderMoney, "Coins for orders: [0]" },
        { PerkType.FieldDuration, "Time for crops to ripen: [0]" },
    };

    static readonly Color[] Papers = [Color.Hex(0xE2574C), Color.Hex(0xF5B134), Color.Hex(0x69B23E), Color.Hex(0x4C9BD6)];

    readonly ShapeImage _lantern = new() { TakesPointers = false }, _card = new() { Shape = new BlockShape(Palette.Card, 24, 7), TakesPointers = false };
    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false };
    readonly Label _effectText = Lettering.Plain("", 50).Centred(), _titleText = Lettering.Plain("", 29).Centred(1.05f), _descText = Lettering.Plain("", 22, Palette.Mocha).Centred(1.05f);
    readonly Amount _stageNumText = new("riverLantern", "", 32);
    readonly Pill _stagePanel;
    readonly UIComponent _maxReached = Badge.Sign("star", Tone.Honey, 24);

    public SeasonPassPerkView()
    {
        Rect.Size = new(Width, Height);
        _stagePanel = new(51, _stageNumText);
        (_descText.Wraps, _descText.MinFontSize, _titleText.MinFontSize) = (true, 18, 20);
        _card.Add(_effectText.Around(Middle, 42, 230, 54), _titleText.Around(Middle, 84, 240, 34), _descText.Around(Middle, 128, 236, 54), _maxReached.Around(Width - 8, 8));
        this.Add(_lantern, _icon, _card, _stagePanel);
    }

    public void SetData(PerkViewData data)
    {
        bool isActive = data.level > 0;
        float y = 320 + (data.place % 2 == 0 ? 0 : 44);
        _lantern.Shape = new PaperLanternShape(Papers[data.place % Papers.Length], isActive);
        _lantern.Around(Middle, y, 256, 250);
        _icon.Sprite = App.Assets.Get<Sprite>(data.perk.icon.guid);
        _icon.Around(Middle, y, 150, 150);
        (_icon.Material, _icon.Color) = (isActive ? null : Grey.Material, Color.White.Fade(isActive ? 1 : .65f));
        _card.Around(Middle, y + 268, Width, 166);
        _effectText.Localized(PerkViewData.GetAmountText(data.perk, data.Level));
        _effectText.Color = isActive ? Tone.Leaf.Ink : Palette.Mocha;
        _titleText.Localized(data.perk.caption);
        _descText.Localized(PerkViewData.GetDescription(data.perk, data.Level));
        _maxReached.Object.Active = data.nextStage < 0;
        _stagePanel.Object.Active = data.nextStage >= 0;
        _stageNumText.Text = $"{data.nextStage}";
        _stagePanel.Around(Middle, y + 368);
    }
}
