using Corvane.Modules;

namespace Corvane.Tests;

public class ChapterTests
{
    /// <summary>Story points aren't used up: each chapter needs more of them than the one before.</summary>
    [Fact]
    public async Task StoryPointsCompleteChaptersWhichGiveAChestEach()
    {
        var player = await GamePlayer.Create();
        await player.Refused(new Stories.UnlockRequest(), "too early to unlock");
        await player.Play(new TestRequests.SetLevel { level = StoriesData.Instance!.unlockLevel });
        await player.Play(new Stories.UnlockRequest());
        Assert.True(player.Ask(() => Stories.InstanceReadonly.IsUnlocked));

        for (int index = 0; index < 2; index++)
        {
            var chapter = StoriesData.Instance.chapters[index];
            var complete = new Stories.CompleteChapterRequest { chapter = index };
            await player.Refused(complete, "story points not reached");
            await player.Give(ItemStack.Currency(CurrencyType.StoryPoints, chapter.storyPointsToComplete - player.Inventory.storyPoints));
            await player.Exchange(complete, price: [], [ItemStack.Chest(chapter.reward!, 1)]);
            // The chapter is already completed, so the same request has no effect.
            await player.Exchange(complete, price: [], reward: []);
        }
        Assert.Equal(2, player.Server<Stories>().currentChapter);
    }
}
