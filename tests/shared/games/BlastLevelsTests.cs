namespace Corvane.Tests;

public class BlastLevelsTests
{
    const int Rounds = 200;

    /// <summary>For each level, the percentage of rounds that an average player should win. The levels were tuned with the same simulation.</summary>
    const string Planned = """
        firstCart 93, oneKind 91, twoCrates 91, bigPile 90, teaBreak 91, soapSuds 98, firstBoxes 97, tiedBoxes 86,
        pumpkinBed 92, mixedCart 87, plainWork 76, soapHeart 74, gardenFence 74, twoGardens 64, threeCrates 61, bigPieces 74,
        parcelShelf 66, soapSmile 68, kitchenGarden 69, lockedGate 51, quietRound 72, washingDay 76, soapyCellar 69,
        soapFish 64, twoTowers 49, soapAndSeeds 72, letterbox 65, littleHouse 62, fourCorners 67, oldSafe 62, gardenSunday 74,
        hiddenBeds 75, soapKite 69, marketStalls 69, staircase 55, everythingGoes 76, soapCat 65, greenhouse 66, shipCargo 52,
        walledGarden 70, underTheBridge 76, chimneys 70, soapUmbrella 72, trapdoors 68, threeCellars 50, teaForAll 72,
        soapBoat 65, terraces 59, narrowLane 52, soapClock 54, freshAir 69, harvestHome 73, soapLantern 70, threeTrucks 61,
        soapSeedsString 69, deepBreath 74, longTable 61, attic 63, lastCart 66, wholeYard 62
        """;

    /// <summary>A small change of the puzzle's rules can make levels easier or harder. This test notices that by playing each level many times.</summary>
    [Fact]
    public void EachPuzzleLevelIsWonAsOftenAsPlanned()
    {
        var planned = Planned.Split(',', StringSplitOptions.TrimEntries)
            .Select(entry => entry.Split(' '))
            .ToDictionary(entry => entry[0], entry => int.Parse(entry[1]));
        var won = GameData.All<BlastLevelData>().AsParallel().WithDegreeOfParallelism(4).ToDictionary(level => level.name, CountWins);

        Assert.Equal(planned.Keys.Order(), won.Keys.Order());
        Assert.Empty(
            won.Where(level => Math.Abs(level.Value - planned[level.Key]) > 10).Select(level => $"{level.Key}: {level.Value}, not {planned[level.Key]}"));
    }

    static int CountWins(BlastLevelData level)
    {
        using var player = new TestPlayer(20);
        var puzzlePlayer = new AveragePuzzlePlayer(BlastLevel.Create<EcoBlastLevel>(level), new Random(1));
        return 100 * Enumerable.Range(0, Rounds).Count(_ => puzzlePlayer.Play()) / Rounds;
    }
}
