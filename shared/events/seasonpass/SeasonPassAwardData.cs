using Corvane.Modules;

namespace Corvane;

/// <summary>The stages of a season, counted from 0, and what each gives on its two sides.</summary>
public class SeasonPassAwardData : IDataValidate
{
    /// <summary>Parts of the road, each with a look of its own.</summary>
    public enum Section
    {
        Bronze = 0,
        Silver = 1,
        Gold = 2,
        Diamond = 3,
    }

    /// <summary>Columns of the designers' sheet of awards.</summary>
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

    /// <summary>What that one stage costs.</summary>
    public int GetTotalPoints(int stageIndex) => awards.GetClamped(stageIndex)?.points ?? 0;

    /// <summary>The part of the road in which each stage lies. Stages beyond the last part belong to it.</summary>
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

    /// <summary>The first stage that gives such a perk; -1 when none does.</summary>
    public int GetPerkFirstStage(PerkType type) =>
        type == PerkType.None ? -1 : Array.FindIndex(awards, pack => pack.goldenAward.PerkOrNone?.type == type);

    /// <summary>The levels that each perk reaches when all stages are done.</summary>
    public Dictionary<PerkData, int> GetPerksMaxLevelMap() =>
        awards.Select(pack => pack.goldenAward.PerkOrNone).OfType<PerkData>().GroupBy<PerkData, PerkData>(perk => perk, GameItemComparer.Default)
            .ToDictionary(group => group.Key, group => group.Count());

    /// <summary>The level to which the stage raises its perk; 0 for a stage without one.</summary>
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
        // A player can have only one of a type, so the second could never be given.
        foreach (var same in perks.Keys.GroupBy(perk => perk.type).Where(group => group.Count() > 1))
            Error($"Несколько перков одного типа ({same.Key}): {string.Join(", ", same.Select(perk => perk.assetName))}");

        void Error(string message) => result.LogError(message, Validation.Flags.Default);
    }

    /// <summary>The next so many stages belong to that part.</summary>
    public class SectionData
    {
        public Section section;
        public int stageCount;
    }

    /// <summary>A stage.</summary>
    public class AwardPack
    {
        /// <summary>What it costs after the stage before it.</summary>
        [SheetColumn(Columns.Points)]
        public int points;

        [SheetColumn(Columns.Award)]
        public AwardData award = new();

        [SheetColumn(Columns.GoldenAward)]
        public GoldenAwardData goldenAward = new();

        public AwardData Get(bool isGolden) => isGolden ? goldenAward.award : award;
    }

    /// <summary>An award, and the diamonds for players who have it already or can't use it.</summary>
    public class AwardData
    {
        [SheetColumn(Columns.Award)]
        public ItemStack award;

        [SheetColumn(Columns.Compensation)]
        public int cashCompensation;

        /// <summary>As designed, whoever gets it.</summary>
        public ItemStack ConfigAward => award;

        /// <summary>As the player of the running season gets it, or got it.</summary>
        public ItemStack GetActualAward(int stage, bool isGolden) => GetActualAward(stage, isGolden, out _);

        /// <inheritdoc cref="GetActualAward(int, bool)"/>
        /// <param name="stage">The award's stage.</param>
        /// <param name="isGolden">The award's side.</param>
        /// <param name="compensation">The player has the thing already, and gets diamonds.</param>
        public ItemStack GetActualAward(int stage, bool isGolden, out bool compensation)
        {
            var season = SeasonPass.InstanceReadonly.progress!;
            compensation = season.compensatedAwards.Contains((stage, isGolden)) || !season.IsReceived(stage, isGolden) && IsOwned(award);
            return compensation ? ItemStack.Cash(cashCompensation) : award;
        }

        /// <summary>A look counts as owned while the city wears it.</summary>
        static bool IsOwned(ItemStack stack) => stack.stackType switch
        {
            StackType.CitySlotSkin => Inventory.InstanceReadonly.Count(stack) > 0 || PlayerCity.InstanceReadonly.HasSkin(stack.citySlotSkin!),
            StackType.AvatarItem => Inventory.InstanceReadonly.avatars.Contains(stack.itemId),
            _ => false,
        };
    }

    /// <summary>The award of the golden side: a perk, or something to have.</summary>
    public class GoldenAwardData
    {
        /// <summary>The award below doesn't count then.</summary>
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

    /// <summary>How the award stands in the town for all to see.</summary>
    public class StandData
    {
        public bool enabled;

        /// <summary>A model of its own there.</summary>
        public AssetReferenceGameObject customView = new();
    }
}
