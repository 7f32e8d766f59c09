using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>Shown for an award that the player can't use yet. The player can take diamonds instead, or wait. The result is true for diamonds.</summary>
public sealed class SeasonPassLockedAwardScreen : UIScreen<bool>, IScreenSetup<SeasonPassRewardsTab.AwardItemBaseData>
{
    static readonly Lkey Header = "Not yet";
    static readonly Lkey<int> OfUse = "You can use this from level [0]. Take diamonds instead, or let it wait?";
    static readonly Lkey TakeDiamonds = "Take diamonds";
    static readonly Lkey Wait = "Let it wait";

    readonly Popup _popup = new("", 960, 620);
    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false };
    readonly Label _valueText = Lettering.Outlined("", 44), _cashText = Lettering.Outlined("", 44), _levelText = Lettering.Sentence("", 32).Centred(1.25f);

    public SeasonPassLockedAwardScreen()
    {
        _popup.Closing = Close;
        _popup.Board.Localized(Header);
        GetButton = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 38, Clicked = () => CloseWithResult(true) }.Localized(TakeDiamonds);
        CancelButton = new BlockButton(Tone.Milk, radius: 30) { FontSize = 38, Clicked = Close }.Localized(Wait);
        foreach (int x in (int[])[260, 672])
            _popup.Content.Add(new ShapeImage { Shape = new PlateShape(Palette.Butter, 110), TakesPointers = false }.Around(x, 190, 220, 220));
        _popup.Content.Add(_icon.Around(260, 180, 180, 180), _valueText.Around(260, 280), new Glyph("next", 64) { Color = Palette.Mocha }.Around(466, 190),
            Icons.Image("cash", 180).Around(672, 180), _cashText.Around(672, 280),
            _levelText.Around(466, 374, 800, 100), CancelButton.At(60, 460, 390, 96), GetButton.At(482, 460, 390, 96));
        Children = [_popup];
    }

    public BlockButton GetButton { get; }

    public BlockButton CancelButton { get; }

    public async Task Setup(SeasonPassRewardsTab.AwardItemBaseData award)
    {
        int level = award is SeasonPassRewardsTab.AwardStackData stack ? ItemsMap.Instance.GetLevel(stack.award.itemId) : 1;
        _valueText.Text = award.HasCounter ? $"{award.Count}" : "";
        _cashText.Text = $"{award.cashCompensation}";
        _levelText.Localized(OfUse[Math.Max(level, 1)]);
        _icon.Show(await award.GetSprite());
    }
}
