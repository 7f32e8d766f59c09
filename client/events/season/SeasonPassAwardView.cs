using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>What a lamp gives on one of its sides.</summary>
public sealed class SeasonPassAwardView : UIComponent
{
    const float Side = 156;

    /// <summary>Of the golden side.</summary>
    public static readonly Tone Gold = new(Color.Hex(0xFFE28A), Color.Hex(0xFFF5CB), Color.Hex(0xD99A2B), Tone.Honey.Ink);

    static readonly Lkey Take = "Take";

    readonly ShapeImage _card = new();
    readonly Image _picture = new() { KeepsAspect = true, TakesPointers = false };
    readonly Label _count = Lettering.Outlined("", 32);
    readonly Image _lock = Icons.Image("lock", 62);
    readonly UIComponent _taken = Badge.Check(24);

    public SeasonPassAwardView()
    {
        Rect.Size = new(Side);
        TakeButton = new BlockButton(Tone.Leaf, radius: 22) { FontSize = 32, IgnoresDoubleClicks = true, Clicked = () => Clicked?.Invoke(this) }.Localized(Take);
        With = [_card, new Button { Clicked = () => Clicked?.Invoke(this) }];
        this.Add(_picture, _count.Around(Side / 2, Side - 32), _lock.Around(Side - 12, 14), _taken.Around(Side - 14, 14), TakeButton.Around(Side / 2, Side + 26, 148, 66));
    }

    public enum AwardItemState
    {
        NotAvailable = 0,
        Ready = 1,
        Taken = 2,

        /// <summary>On the golden side, without a ticket.</summary>
        Locked = 3,
    }

    public Action<SeasonPassAwardView>? Clicked { get; set; }

    public BlockButton TakeButton { get; }

    public AwardItemBaseData Data { get; private set; } = null!;

    public void SetData(AwardItemBaseData data)
    {
        Data = data;
        bool isTaken = data.state == AwardItemState.Taken, isLarge = data.perk == null && data.award.stackType is StackType.CitySlotSkin or StackType.FarmDecor;
        _card.Shape = new BlockShape(isTaken ? Tone.Off : data.isGold ? Gold : Palette.Card, 26, 7);
        _picture.Sprite = data.perk is { } perk ? App.Assets.Get<Sprite>(perk.icon.guid) : data.award.GetIconSprite();
        _picture.Around(Side / 2, Side / 2 - (isLarge ? 6 : 14), isLarge ? 150 : 118, isLarge ? 150 : 118);
        _picture.Color = Color.White.Fade(isTaken ? .5f : 1);
        _count.Object.Active = data.perk != null || data.award.stackType is not (StackType.AvatarItem or StackType.FarmDecor or StackType.CitySlotSkin);
        _count.Localized(data.perk != null ? PerkViewData.GetAmountText(data.perk, data.perkLevel) : (LString)$"{data.award.amount}");
        _lock.Object.Active = data.state == AwardItemState.Locked;
        _taken.Object.Active = isTaken;
        TakeButton.Object.Active = data.CanTakeAward;
    }

    /// <param name="index">The stage.</param>
    /// <param name="isGold">The side.</param>
    /// <param name="state">What the player can do with it.</param>
    /// <param name="award">As the player would get it now.</param>
    /// <param name="perk">Takes the place of the award.</param>
    /// <param name="perkLevel">Up to which the stage raises the perk.</param>
    public sealed record AwardItemBaseData(int index, bool isGold, AwardItemState state, ItemStack award, PerkData? perk, int perkLevel)
    {
        /// <summary>Perks work by themselves.</summary>
        public bool CanTakeAward => perk == null && state == AwardItemState.Ready;

        /// <param name="season">The season that runs.</param>
        /// <param name="stage">The award's stage.</param>
        /// <param name="isGold">The award's side.</param>
        /// <param name="litStage">The last lamp that burns for the player's eye.</param>
        public static AwardItemBaseData Create(SeasonPassProgress season, int stage, bool isGold, int litStage)
        {
            var awards = season.data.awardsData;
            var perk = isGold ? awards.awards[stage].goldenAward.PerkOrNone : null;
            var state = isGold && !season.HasGoldenPass ? AwardItemState.Locked
                : stage > litStage ? AwardItemState.NotAvailable
                : season.IsReceived(stage, isGold) ? AwardItemState.Taken : AwardItemState.Ready;
            return new(stage, isGold, state, perk == null ? awards.awards[stage].Get(isGold).GetActualAward(stage, isGold) : default, perk, awards.GetPerkLevel(stage));
        }
    }
}
