using Corvane.Modules;

namespace Corvane;

/// <summary>The stages of a season. Each has a normal award and a golden one, for which the player needs the golden pass. Stages count from 0.</summary>
public class SeasonPassAwardData : IDataValidate
{
    /// <summary>The sections into which the stages are divided. Each section has its own colour.</summary>
    public enum Section
    {
        Bronze = 0,
        Silver = 1,
        Gold = 2,
        Diamond = 3,
    }

    /// <summary>The columns of the table in which game designers enter the stages.</summary>
    public enum Columns
    {
        Points = 0,
        Award = 1,
        GoldenAward = 2,
        Compensation = 3,
        Perk = 4,
    }

    public SectionData[] sections = [];
    public AwardPack[] awards = [];

    /// <summary>Returns the points for a single stage, without the stages before it.</summary>
    public int GetTotalPoints(int stageIndex) => awards.GetClamped(stageIndex)?.points ?? 0;

    /// <summary>Returns the section of each stage, by the stage's index. The last section includes all remaining stages.</summary>
    public Dictionary<int, Section> GetStageSectionMap()
    {
        var map = new Dictionary<int, Section>();
        if (sections.Length == 0)
            return map;
        int section = 0, limit = sections[0].stageCount;
        for (int stage = 0; stage < awards.Length; stage++)
        {
            map[stage] = sections[section].section;
            if (stage < limit - 1)
                continue;
            section = Math.Min(section + 1, sections.Length - 1);
            limit += sections[section].stageCount;
        }
        return map;
    }

    /// <summary>Returns the index of the first stage that gives a perk of this type, or -1 if there is none.</summary>
    public int GetPerkFirstStage(PerkType type) =>
        type == PerkType.None ? -1 : Array.FindIndex(awards, pack => pack.goldenAward.PerkOrNone?.type == type);

    /// <summary>Returns the level that each perk has when all stages are completed.</summary>
    public Dictionary<PerkData, int> GetPerksMaxLevelMap() =>
        awards.Select(pack => pack.goldenAward.PerkOrNone).OfType<PerkData>().GroupBy<PerkData, PerkData>(perk => perk, GameItemComparer.Default)
            .ToDictionary(group => group.Key, group => group.Count());

    /// <summary>Returns the level to which a stage raises its perk, or 0 if the stage gives no perk.</summary>
    public int GetPerkLevel(int stage) =>
        stage < awards.Length && awards[stage].goldenAward.PerkOrNone is { } perk
            ? awards.Take(stage + 1).Count(pack => perk.Equals(pack.goldenAward.PerkOrNone))
            : 0;

    public void Validate(Validation.Context context, Validation.Result result)
    {
        for (int stage = 0; stage < awards.Length; stage++)
            if (awards[stage].award.ConfigAward.stackType == StackType.Nothing)
                Error($"Не задана бесплатная награда за этап {stage}");
        var perks = GetPerksMaxLevelMap();
        foreach (var (perk, count) in perks)
            if (count > perk.levels.Length)
                Error($"Кол-во перков ({count}) в награде превышает кол-во его уровней ({perk.levels.Length}): {perk.assetName}");
        // A player can have only one perk of each type, so a second one of the same type could never be given.
        foreach (var same in perks.Keys.GroupBy(perk => perk.type).Where(group => group.Count() > 1))
            Error($"Несколько перков одного типа ({same.Key}): {string.Join(", ", same.Select(perk => perk.assetName))}");

        void Error(string message) => result.LogError(message, Validation.Flags.Default);
    }

    /// <summary>A section of the season, and the number of its stages. Sections follow each other without gaps.</summary>
    public class SectionData
    {
        public Section section;
        public int stageCount;
    }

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

        public AwardData Get(bool isGolden) => isGolden ? goldenAward.award : award;
    }

    /// <summary>An award, and the diamonds that the player gets instead if they already own the award or can't use it yet.</summary>
    public class AwardData
    {
        [SheetColumn(Columns.Award)]
        public ItemStack award;

        [SheetColumn(Columns.Compensation)]
        public int cashCompensation;

        /// <summary>The award as configured, regardless of what the player owns.</summary>
        public ItemStack ConfigAward => award;

        /// <summary>Returns what the player gets or has got as this award: the configured item, or diamonds if the player already owns it.</summary>
        /// <remarks>Call this only while the player takes part in a season.</remarks>
        public ItemStack GetActualAward(int stage, bool isGolden) => GetActualAward(stage, isGolden, out _);

        /// <inheritdoc cref="GetActualAward(int, bool)"/>
        /// <param name="stage">The index of the award's stage.</param>
        /// <param name="isGolden">Whether this is the golden award of the stage.</param>
        /// <param name="compensation">Whether the player gets diamonds because they already own the item.</param>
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

    /// <summary>The golden award of a stage: either a perk or an item.</summary>
    public class GoldenAwardData
    {
        /// <summary>Whether the stage gives a perk. In that case, <see cref="award"/> is ignored.</summary>
        public bool isPerk;

        public Variant<PerkData> perkVariant;

        [SheetColumn(Columns.GoldenAward)]
        public AwardData award = new();

        public StandData stand = new();

        public PerkData? Perk => perkVariant.ToVariant();

        public PerkData? PerkOrNone => isPerk ? Perk : null;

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
