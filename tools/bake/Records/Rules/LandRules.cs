/*
 * Tests the map for lots, streets, water, plants and obstacles that are in the wrong place, and
 * passes each result to the design's Expect. Check creates one instance, which keeps the land
 * record and one box for each farm area, and then runs the three checks on it. The checks share
 * just these fields and don't change them, so their order matters only for the order of the
 * messages. A street that names unknown crossroads ends the run with an exception, because no box
 * can be computed for it.
 */
using Corvane.Bake.Land;

namespace Corvane.Bake.Records.Rules;

/// <summary>Checks positions on the land: no lot may overlap a street, the farm or another lot, and players can clear all plants on the farm.</summary>
sealed class LandRules(Design design)
{
    /// <summary>
    /// Streets reach this far beyond their crossroads on both axes. One from (0, 0) to (10, 0)
    /// covers -0.7 to 10.7 along its length and -0.7 to 0.7 across.
    /// </summary>
    const float HalfStreet = .7f;

    readonly LandData _land = design.One<LandData>();
    /// <summary>
    /// The order must stay that of the expansions, because CheckGround uses the number of an
    /// obstacle's expansion as an index.
    /// </summary>
    readonly Box[] _areas = [.. design.Settings.homeScene.expansions.Select(area => Box.Of(area.rect))];

    public static void Check(Design design)
    {
        var rules = new LandRules(design);
        rules.CheckLots();
        rules.CheckStreets();
        rules.CheckGround();
    }

    void CheckLots()
    {
        // ToList computes all boxes here, so unknown crossroads stop the run before any lot is
        // examined.
        var streets = _land.streets.Select(street => (street, box: StreetBox(street))).ToList();
        var taken = new List<(CitySlotInstanceData Lot, Box Box)>();
        foreach (var lot in design.All<CitySlotInstanceData>())
        {
            // A lot without a width has no box. It is reported and skipped, so it doesn't take
            // part in the search for overlaps either.
            if (Array.Find(_land.lotWidths, other => other.lot == lot.sceneId) is not { } size)
            {
                design.Expect(false, _land, $"'lotWidths' contains no width for {lot.name}");
                continue;
            }
            var box = Box.Around(new(lot.position.value.X, lot.position.value.Z), size.width);
            var district = _land.districts.Single(other => other.district == lot.district.item);
            // Each corner is judged on its own, so a pier with two corners in its district and two
            // in water passes.
            design.Expect(box.Corners.All(corner => Outline.Contains(district.outline, corner) || IsWater(corner)), lot,
                $"it extends beyond its district, {district.district.name}");
            design.Expect(!_areas.Any(box.Overlaps), lot, "it overlaps the farm");
            // The list holds only the lots before this one, so a pair that overlaps is reported
            // once, for the later lot.
            foreach (var (other, _) in taken.Where(other => box.Overlaps(other.Box)))
                design.Expect(false, lot, $"it overlaps {other.name}");
            foreach (var (street, _) in streets.Where(street => box.Overlaps(street.box)))
                design.Expect(false, lot, $"it overlaps the street from {street.from} to {street.to}");
            taken.Add((lot, box));
        }
    }

    /// <summary>Whether a point is in water, where lots such as piers may extend beyond their district.</summary>
    bool IsWater(Vector2 position) => Array.Exists(_land.ground, patch => patch.kind == LandData.GroundKind.Water && Outline.Contains(patch.outline, position));

    Box StreetBox(LandData.Street street)
    {
        // Min and Max sort each axis separately, so a street may name its ends in either order.
        Vector2 from = Crossroad(street.from), to = Crossroad(street.to);
        return new(Vector2.Min(from, to) - new Vector2(HalfStreet), Vector2.Max(from, to) + new Vector2(HalfStreet));
    }

    /// <summary>
    /// Throws instead of calling Expect, since the caller can't go on without a position. The
    /// errors collected so far go along, so that they aren't lost.
    /// </summary>
    Vector2 Crossroad(string name) => _land.crossroads.FirstOrDefault(crossroad => crossroad.name == name)?.position
        ?? throw new PackException([.. design.Errors, new("land.json", 1, $"there are no crossroads with the name '{name}'")]);

    /// <summary>Checks that vehicles can reach every crossroads, and that no street is a dead end.</summary>
    void CheckStreets()
    {
        var reached = new HashSet<string> { _land.crossroads[0].name };
        // Streets count in both directions. Each pass extends the reached set by at least one
        // street, if any is left, and a path through n crossroads has n - 1 streets, so one pass
        // for each crossroads is enough.
        foreach (var _ in _land.crossroads)
            foreach (var street in _land.streets.Where(street => reached.Contains(street.from) || reached.Contains(street.to)))
                reached.UnionWith([street.from, street.to]);
        foreach (var crossroad in _land.crossroads)
        {
            design.Expect(reached.Contains(crossroad.name), _land, $"vehicles can't reach the crossroads {crossroad.name}");
            design.Expect(_land.streets.Count(street => street.from == crossroad.name || street.to == crossroad.name) > 1, _land,
                $"{crossroad.name} is a dead end");
        }
    }

    void CheckGround()
    {
        var tips = design.One<TipsData>();
        foreach (var water in _land.ground.Where(patch => patch.kind == LandData.GroundKind.Water))
        {
            design.Expect(!_areas.SelectMany(area => area.Corners).Any(corner => Outline.Contains(water.outline, corner)), _land,
                $"{water.name} covers a part of the farm with water");
            design.Expect(!Outline.Contains(water.outline, tips.crossroadPosition), tips, $"crossroadPosition is in the water, in {water.name}");
        }
        foreach (var plants in _land.plants)
            design.Expect(!plants.at.Any(point => _areas.Any(area => area.Contains(point))), _land,
                $"a {plants.model} is on the farm, where players couldn't remove it");

        var areas = design.Settings.homeScene.expansions;
        foreach (var obstacles in _land.obstacles)
            design.Expect(obstacles.at.All(_areas[(int)obstacles.expansion].Contains), _land,
                $"an obstacle of area {(int)obstacles.expansion} is outside the area: {obstacles.model}");
        // The two values must differ: an initial area with obstacles fails, and so does an area
        // for sale without any.
        for (int i = 0; i < areas.Length; i++)
            design.Expect(areas[i].initial != _land.obstacles.Any(obstacles => (int)obstacles.expansion == i), _land,
                $"area {i} must have obstacles if players have to buy it, and none if it is unlocked from the start");
    }
}
