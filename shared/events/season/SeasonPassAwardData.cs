namespace Corvane;

/// <summary>The stages of a season, with their awards. Players complete one stage after the other with points, which they get for quests.</summary>
/// <remarks>
/// The first stage has the index 0. <see cref="SeasonPassProgress"/> stores how far the player has come. The golden awards of some stages are perks, such as a
/// bigger barn. If several stages give the same perk, each of them raises its level by one.
/// </remarks>
public partial class SeasonPassAwardData : IDataValidate
{
    /// <summary>The sections into which the stages are divided. Each section has its own colour.</summary>
    public enum Section
    {
        Bronze = 0,
        Silver = 1,
        Gold = 2,
        Diamond = 3,
    }

    /// <summary>The columns of the spreadsheet in which game designers enter the stages, from left to right.</summary>
    public enum Columns
    {
        Points = 0,
        Award = 1,
        GoldenAward = 2,
        Compensation = 3,
        Perk = 4,
    }

    /// <summary>The sections in the order in which the player reaches them.</summary>
    public SectionData[] sections = [];

    /// <summary>The stages: one element for each, with its price and its awards.</summary>
    public AwardPack[] awards = [];

    /// <summary>Returns the points for a single stage. Despite its name, this isn't a sum. An index beyond the last stage means the last one.</summary>
    public int GetTotalPoints(int stageIndex) => awards.GetClamped(stageIndex)?.points ?? 0;

    /// <summary>Returns the section of each stage, by the stage's index. The last section includes all remaining stages.</summary>
    public Dictionary<int, Section> GetStageSectionMap()
    {
        var map = new Dictionary<int, Section>();
        if (sections.Length == 0)
            return map;
        int section = 0, sectionEnd = sections[0].stageCount;
        for (int stage = 0; stage < awards.Length; stage++)
        {
            map[stage] = sections[section].section;
            bool isSectionComplete = stage + 1 >= sectionEnd;
            bool hasNextSection = section + 1 < sections.Length;
            if (isSectionComplete && hasNextSection)
            {
                section++;
                sectionEnd += sections[section].stageCount;
            }
        }
        return map;
    }

    /// <summary>Returns the index of the first stage that gives a perk of this type, or -1 if there is none.</summary>
    public int GetPerkFirstStage(PerkType type) =>
        type == PerkType.None ? -1 : Array.FindIndex(awards, pack => pack.goldenAward.PerkOrNone?.type == type);

    /// <summary>Returns the perks of the season, each with the number of stages that give it. That is its level when all stages are completed.</summary>
    public Dictionary<PerkData, int> GetPerksMaxLevelMap() =>
        awards.Select(pack => pack.goldenAward.PerkOrNone).OfType<PerkData>().CountBy(perk => perk).ToDictionary();

    /// <summary>Returns the level to which a stage raises its perk, or 0 if the stage gives no perk.</summary>
    public int GetPerkLevel(int stage)
    {
        if (stage >= awards.Length || awards[stage].goldenAward.PerkOrNone is not { } perk)
            return 0;
        return awards.Take(stage + 1).Count(pack => perk.Equals(pack.goldenAward.PerkOrNone));
    }

    /// <summary>Checks the stages. The messages are in Russian, for the game designers who have entered the stages.</summary>
    public void Validate(Validation.Context context, Validation.Result result)
    {
        // Each stage needs a normal award.
        for (int stage = 0; stage < awards.Length; stage++)
            if (awards[stage].award.ConfigAward.stackType == StackType.Nothing)
                Error($"Не задана бесплатная награда за этап {stage}");

        // A perk must have a level for each stage that gives it.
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
}
