using static Corvane.Modules.Expansions;

namespace Corvane.Client.Tests;

/// <summary>Tests the masks that tell shaders which land is open and which is closed. Each piece of land has a bit, and each number contains 15 bits.</summary>
public sealed class ExpansionMaskTests
{
    [Fact]
    public void LandBeingClearedIsInBothMasks()
    {
        (UnlockState, bool IsInitial)[] states =
        [
            (UnlockState.Locked, IsInitial: true),
            (UnlockState.Unlocked, IsInitial: false),
            (UnlockState.InProgress, IsInitial: false),
            (UnlockState.Locked, IsInitial: false)
        ];
        var (open, colored) = ExpansionMasks.Create(states);
        // From right to left: the ground outside all land, and the four pieces of land.
        Assert.Equal([0b_0_1_1_1_0], open);
        Assert.Equal([0b_1_1_0_1_0], colored);
    }

    [Fact]
    public void FifteenPiecesOfLandNeedASecondNumber()
    {
        var (open, _) = ExpansionMasks.Create([.. Enumerable.Repeat((UnlockState.Unlocked, false), 15)]);
        Assert.Equal([0b_111_1111_1111_1110, 1], open);
    }
}
