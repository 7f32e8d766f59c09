using Corvane.Modules;

namespace Corvane;

// The awards for the stages that the player reaches with points. If the stages repeat in rounds (EventStageAwardData.useChain), each stage gives a random
// award from its EventAwardBlock, and each round has other awards. In all other events, a stage gives its whole block, and the awards drawn here are ignored.
public abstract partial class TLEEventPromoProgress
{
    public EventStageAwardData AwardData => Data.awardData;

    /// <summary>Draws the awards of a new round: one for each stage, in the order of the stages.</summary>
    public void CalculateAwards()
    {
        // Stages can share a block. So that they give different awards, each award is drawn only once.
        var undrawn = Array.ConvertAll(AwardData.AwardBlocks, block => block.awards.ToList());
        CalculatedAwards.Clear();
        foreach (var stage in AwardData.personalAwards)
        {
            var candidates = undrawn[stage.blockIndex];
            // If more stages share the block than it has awards, the remaining stages get its first award.
            CalculatedAwards.Add(candidates.Count > 0 ? WithStageAmount(Draw(candidates), stage) : GetFirstAward(stage));
        }
    }

    /// <summary>Removes a random award from a list and returns it.</summary>
    static ItemStack Draw(List<ItemStack> candidates)
    {
        int index = RNG.Instance.To(candidates.Count);
        var award = candidates[index];
        candidates.RemoveAt(index);
        return award;
    }

    /// <summary>Returns the first award in the block of a stage. Blocks are never empty.</summary>
    ItemStack GetFirstAward(EventPersonalAward stage) => WithStageAmount(AwardData.GetAwardBlock(stage.blockIndex).awards[0], stage);

    /// <summary>Returns an award in the amount that the stage gives, which can differ from the amount in the block.</summary>
    static ItemStack WithStageAmount(ItemStack award, EventPersonalAward stage) => award.WithAmount(stage.GetAmount(inBlock: award.amount));

    /// <summary>Repairs the awards of a stored profile: adds missing ones, for example of new stages, and replaces those whose items no longer exist.</summary>
    /// <remarks>These awards aren't random, so that client and server repair the profile in the same way.</remarks>
    void RepairAwards()
    {
        CalculatedAwards ??= [];
        var stages = AwardData.personalAwards;
        for (int i = 0; i < stages.Length; i++)
        {
            bool isMissing = i == CalculatedAwards.Count;
            if (isMissing)
                CalculatedAwards.Add(GetFirstAward(stages[i]));
            else if (DroppedContent.IsIn([CalculatedAwards[i]]))
                CalculatedAwards[i] = GetFirstAward(stages[i]);
        }
    }
}
