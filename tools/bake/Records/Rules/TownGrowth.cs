namespace Corvane.Bake.Records.Rules;

/// <summary>The highest population and prosperity that the town can have at each player level, if everything is built as early as possible.</summary>
sealed class TownGrowth
{
    /// <summary>A lot in the town, with the level that its building has reached so far.</summary>
    sealed class Site(CityBuildingInstanceData lot)
    {
        public CityBuildingInstanceData Lot { get; } = lot;
        public CityBuildingSlotLevelData[] Levels { get; } = Slot(lot).levels;
        public int Built { get; set; }

        public CityBuildingSlotLevelData? Now => Built > 0 ? Levels[Built - 1] : null;
        public CityBuildingSlotLevelData? Next => Levels.ElementAtOrDefault(Built);
    }

    readonly List<int> _population = [0];
    readonly List<int> _prosperity = [0];

    public TownGrowth(Design design)
    {
        var districts = design.One<CityData>().districts;
        var sites = design.All<CityBuildingInstanceData>().Select(lot => new Site(lot)).ToList();
        int population = 0, prosperity = 0;
        for (int level = 1; level <= design.Settings.levels.Length; level++)
        {
            bool hasGrown = true;
            while (hasGrown)
            {
                population = sites.Sum(site => site.Now?.population ?? 0);
                prosperity = design.Settings.basePlayerProsperity + sites.Sum(site => site.Now?.prosperity ?? 0);
                hasGrown = false;
                foreach (var site in sites.Where(CanGrow).ToList())
                {
                    site.Built++;
                    hasGrown = true;
                }
            }
            _population.Add(population);
            _prosperity.Add(prosperity);

            bool CanGrow(Site site) => site.Next is { } next
                && level >= Math.Max(next.requiredLevel, site.Lot.requiredLevel) && prosperity >= next.requiredProsperity
                && site.Lot.district.item!.prerequisites is var district
                && (site.Lot.district.item == districts[0].item || level >= district.level && population >= district.population);
        }
        Unfinished = [.. sites.Where(site => site.Next is not null).Select(site => Slot(site.Lot))];
    }

    /// <summary>The buildings whose last level no player can reach.</summary>
    public IReadOnlyList<CityBuildingSlotData> Unfinished { get; }

    /// <summary>Returns the highest population that the town can have at a player level. Levels above the game's last level count as the last one.</summary>
    public int Population(int level) => _population[Math.Min(level, _population.Count - 1)];

    /// <summary>Returns the highest prosperity that the town can have at a player level. Levels above the game's last level count as the last one.</summary>
    public int Prosperity(int level) => _prosperity[Math.Min(level, _prosperity.Count - 1)];

    public static CityBuildingSlotData Slot(CityBuildingInstanceData lot) => (CityBuildingSlotData)lot.slotVariant.item!;

    /// <summary>Returns the first player level at which a kind of town building can be built.</summary>
    public static int OpeningLevel(Design design, CitySlotData slot) => design.All<CityBuildingInstanceData>()
        .Where(lot => lot.slotVariant.item == slot).Select(lot => Math.Max(lot.requiredLevel, Slot(lot).levels[0].requiredLevel)).Min();

    /// <inheritdoc cref="OpeningLevel(Design, CitySlotData)"/>
    public static int OpeningLevel(Design design, SceneId sceneId) =>
        OpeningLevel(design, design.All<CityBuildingInstanceData>().Single(other => other.sceneId == sceneId).slotVariant.item!);
}
