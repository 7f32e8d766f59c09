using Corvane.Modules;

namespace Corvane;

// The awards of one stage of a season: a normal one for all players, and a golden one for owners of the golden pass. Designers enter them in a spreadsheet,
// in which each stage is a row. SheetColumn marks the column of a member.
public partial class SeasonPassAwardData
{
    /// <summary>One stage of a season: its price in points, its normal award and its golden award.</summary>
    public class AwardPack
    {
        /// <summary>The points that the player needs after the previous stage to complete this one.</summary>
        [SheetColumn(Columns.Points)]
        public int points;

        [SheetColumn(Columns.Award)]
        public AwardData award = new();

        [SheetColumn(Columns.GoldenAward)]
        public GoldenAwardData goldenAward = new();

        /// <summary>Returns the golden or the normal award. Don't use the golden one if the stage gives a perk.</summary>
        public AwardData Get(bool isGolden) => isGolden ? goldenAward.award : award;
    }

    /// <summary>An award: an item, or diamonds for players who can't use it.</summary>
    public class AwardData
    {
        [SheetColumn(Columns.Award)]
        public ItemStack award;

        /// <summary>The diamonds for players who already own the item, or who collect it before their level is high enough to use it.</summary>
        [SheetColumn(Columns.Compensation)]
        public int cashCompensation;

        /// <summary>The item as configured, regardless of what the player owns.</summary>
        public ItemStack ConfigAward => award;

        /// <summary>Returns the award that the player sees: the item, or diamonds if the player already owns it.</summary>
        /// <remarks>
        /// Call this only while the player takes part in a season. <see cref="SeasonPassProgress.GetFinalAward"/> also considers the player's level.
        /// </remarks>
        public ItemStack GetActualAward(int stage, bool isGolden) => GetActualAward(stage, isGolden, out _);

        /// <inheritdoc cref="GetActualAward(int, bool)"/>
        /// <param name="stage">The index of the award's stage.</param>
        /// <param name="isGolden">Whether this is the golden award of the stage.</param>
        /// <param name="compensation">Whether the result is diamonds because the player already owns the item.</param>
        public ItemStack GetActualAward(int stage, bool isGolden, out bool compensation)
        {
            var season = SeasonPass.InstanceReadonly.progress!;
            compensation = season.compensatedAwards.Contains((stage, isGolden)) || !season.IsReceived(stage, isGolden) && IsOwned(award);
            return compensation ? ItemStack.Cash(cashCompensation) : award;
        }

        /// <summary>Returns whether the player already owns a skin or an avatar. A skin that is in use in the town counts, too.</summary>
        static bool IsOwned(ItemStack stack) => stack.stackType switch
        {
            StackType.CitySlotSkin => Inventory.InstanceReadonly.Count(stack) > 0 || PlayerCity.InstanceReadonly.HasSkin(stack.citySlotSkin!),
            StackType.AvatarItem => Inventory.InstanceReadonly.avatars.Contains(stack.itemId),
            _ => false,
        };
    }

    /// <summary>The golden award of a stage: either a perk, such as a bigger barn during the season, or an item.</summary>
    public class GoldenAwardData
    {
        /// <summary>Whether the stage gives a perk. In that case, <see cref="award"/> is ignored.</summary>
        public bool isPerk;

        /// <summary>The perk as configured. Experiments can replace it with a variant for some players.</summary>
        public Variant<PerkData> perkVariant;

        [SheetColumn(Columns.GoldenAward)]
        public AwardData award = new();

        public StandData stand = new();

        /// <summary>The player's variant of the perk, even if <see cref="isPerk"/> is false. <see cref="PerkOrNone"/> is what the stage gives.</summary>
        public PerkData? Perk => perkVariant.ToVariant();

        /// <summary>The perk that the stage gives the player, or null if it gives an item.</summary>
        public PerkData? PerkOrNone => isPerk ? Perk : null;

        /// <summary>The perk in the designers' spreadsheet, where an empty cell means that the stage gives an item.</summary>
        [SheetColumn(Columns.Perk)]
        public PerkData? PerkColumn
        {
            get => perkVariant.item;
            set => (perkVariant, isPerk) = (value, value is not null);
        }
    }

    /// <summary>Settings for the display stand on the season's screen, which presents an important award that the player can still get.</summary>
    public class StandData
    {
        public bool enabled;

        /// <summary>The model to show instead of the award's icon, if any.</summary>
        public AssetReferenceGameObject customView = new();
    }
}
