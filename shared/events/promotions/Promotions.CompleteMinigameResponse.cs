namespace Corvane.Modules;

// What a player gets for a game of an event. The points count towards stages, and each stage has awards.
public sealed partial class Promotions
{
    public class CompleteMinigameResponse : Response
    {
        /// <summary>The player's score before the game: in the event or, if its stages repeat in rounds, in the current round.</summary>
        public int LastScore;

        /// <summary>The player's score after the game, counted in the same way. It can go beyond the end of the round.</summary>
        public int CurrentScore;

        /// <summary>The points for the game, without the bonus for several victories in a row. 0 if the player hasn't won.</summary>
        public int LevelScore;

        /// <summary>The points for the game, including the bonus for several victories in a row.</summary>
        public int LevelScoreWithStreak;

        /// <summary>The awards that the player has received, with the contents of opened chests. Null if no stage was completed.</summary>
        public ItemStack[]? Awards { get; set; }

        /// <summary>The awards, with each chest replaced by everything that it could have contained.</summary>
        public ItemStack[]? PossibleAwards { get; set; }

        /// <summary>The awards that the player has received, with unopened chests instead of their contents.</summary>
        public ItemStack[]? RawAwards { get; set; }

        /// <summary>The awards, separately for each stage that was completed.</summary>
        public StageAwards[]? Stages { get; set; }

        /// <summary>Returns a copy of this response that contains only the awards of one stage.</summary>
        public CompleteMinigameResponse ForStage(StageAwards awards)
        {
            var stage = new CompleteMinigameResponse
            {
                LastScore = LastScore,
                CurrentScore = CurrentScore,
                LevelScore = LevelScore,
                LevelScoreWithStreak = LevelScoreWithStreak
            };
            stage.Add([awards]);
            return stage;
        }

        /// <summary>Adds the awards of further stages.</summary>
        internal void Add(StageAwards[] stages)
        {
            Stages = [.. Stages ?? [], .. stages];
            RawAwards = [.. Stages.SelectMany(stage => stage.raw)];
            Awards = [.. Stages.SelectMany(stage => stage.awards)];
            PossibleAwards = [.. RawAwards.SelectMany(GetPossible)];
        }

        static IEnumerable<ItemStack> GetPossible(ItemStack stack) =>
            stack.stackType == StackType.DropTable ? stack.dropTable.PossibleReward : [stack];
    }

    /// <summary>The awards that the player has received for completing one stage.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StageAwards
    {
        /// <summary>The awards with unopened chests.</summary>
        public ItemStack[] raw = [];

        /// <summary>The awards with the contents of the chests.</summary>
        public ItemStack[] awards = [];

        /// <summary>Returns the first chest if it contains a decoration for the town, otherwise null.</summary>
        public SurpriseDecorChest? GetDecorChest()
        {
            var chest = raw.FirstOrDefault(stack => stack.stackType == StackType.DropTable);
            return chest.exists ? chest.dropTable as SurpriseDecorChest : null;
        }

        internal static StageAwards Open(ItemStack[] raw) => new() { raw = raw, awards = [.. raw.SelectMany(stack => stack.OpenChests())] };
    }
}
