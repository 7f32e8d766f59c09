namespace Corvane.Gui.Events;

// The awards of the season as views show them. SeasonPassRewardsTab.Stages.cs creates those of all stages.
public sealed partial class SeasonPassRewardsTab
{
    /// <summary>An award of a stage as views show it. Parts of an offer are shown in the same way, but belong to no stage.</summary>
    public abstract record AwardItemBaseData
    {
        /// <summary>The index of the award's stage.</summary>
        public int index { get; init; }

        /// <summary>The diamonds that players can take instead if they can't use the award yet.</summary>
        public int cashCompensation { get; init; }

        /// <summary>Whether the award needs the golden pass.</summary>
        public bool isGold { get; init; }

        public SeasonPassAwardView.AwardItemState state { get; init; }

        /// <summary>The section of the season to which the award's stage belongs. Each section has its own colour.</summary>
        public SeasonPassAwardData.Section section { get; init; }

        /// <summary>Whether the season's record marks the award as important, so that the <see cref="SeasonPassStandView"/> can advertise it.</summary>
        public bool standEnabled { get; init; }

        public abstract LString Name { get; }

        public abstract LString Description { get; }

        public abstract Sprite? Icon { get; }

        /// <summary>The amount of items. 1 for a perk.</summary>
        public abstract int Count { get; }

        /// <summary>Whether the amount is worth showing. False for perks, and for single skins, decorations and avatars.</summary>
        public abstract bool HasCounter { get; }

        /// <summary>The text over the award's picture: the amount of items or a perk's effect, such as "+5%". Null if the picture needs no text.</summary>
        public virtual LString? Text => HasCounter ? Count : null;

        /// <summary>Returns the award's picture. Avatars are loaded first.</summary>
        public virtual Task<Sprite?> GetSprite() => Task.FromResult(Icon);

        public async Task ShowOn(Image image) => image.Show(await GetSprite());
    }

    /// <summary>An award that consists of items, such as goods, a skin or a chest.</summary>
    public sealed record AwardStackData(ItemStack award) : AwardItemBaseData
    {
        public override LString Name => award.GetName();
        public override LString Description => award.GetSeasonPassDescription();
        public override Sprite? Icon => award.GetIconSprite();
        public override int Count => award.amount;
        public override bool HasCounter => award.amount > 1 || award.stackType is not (StackType.AvatarItem or StackType.FarmDecor or StackType.CitySlotSkin);

        public override async Task<Sprite?> GetSprite() =>
            award.stackType == StackType.AvatarItem ? await App.Assets.LoadAsync<Sprite>(award.avatar.GetAvatar().guid) : Icon;
    }

    /// <summary>An award that gives a perk or raises the perk's level. The player doesn't need to take it.</summary>
    public sealed record AwardPerkData(PerkData award, int perkLevel) : AwardItemBaseData
    {
        public LString effectValue => PerkViewData.GetAmountText(award, perkLevel);

        public override LString Name => award.caption;
        public override LString Description => PerkViewData.GetDescription(award, perkLevel);
        public override Sprite? Icon => award.icon.GetSprite();
        public override int Count => 1;
        public override bool HasCounter => false;
        public override LString Text => effectValue;
    }
}
