using Corvane.Services;
using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>Shows what a reward of a tale contains, and how many letters of the inscription the player needs for it.</summary>
public sealed class TaleRewardTooltip : TooltipBase
{
    static readonly Lkey<SkinRewardLocaleData> skinRewardDescription =
        "A present every <color=yellow>[rewardDurationHours]h</color>, for <color=yellow>[availableDurationDays]d</color>";

    readonly Column _parts = new() { Gap = 12, Align = new(.5f), FitsWidth = true, FitsHeight = true };

    public TaleRewardTooltip()
    {
        Bubble.Add(_parts);
        position = TooltipPosition.Bottom;
    }

    /// <summary>The values in the text about a skin that gives presents: the hours between two of them, and the days for which it gives them.</summary>
    public record struct SkinRewardLocaleData(int rewardDurationHours, int availableDurationDays);

    /// <summary>Opens the tooltip for a reward in the running tale's inscription, unless the player already has that reward.</summary>
    public void ShowIfMissing(Inscription inscription, int index)
    {
        // `rewards` is the number of rewards that the player has, and `id` the tale itself.
        if (Tales.InstanceReadonly.progress is { } progress && index >= progress.rewards)
            Show(inscription.RewardViews[index].Rect, progress.id, index);
    }

    /// <summary>Opens the tooltip for a reward of a tale, next to a target.</summary>
    /// <param name="index">The index of the reward, or -1 for the last one.</param>
    /// <param name="closes">Whether the tooltip closes when the player presses something else. Otherwise, the caller must close it.</param>
    public void Show(UIRect target, TaleData tale, int index, bool closes = true)
    {
        autoClose = closes;
        if (index < 0)
            index = tale.rewards.Length - 1;
        Fill(tale.rewards[index], tale.rewardItem!);
        // Analytics count clicks of the player. Tutorials open the tooltip themselves.
        if (!TutorialSystem.active)
            AnalyticsEvent.TaleTooltipOpen(tale, index).ClientTrack();
        Show(target, changeEvent: null);
    }

    void Fill(TaleData.ProgressReward reward, SpecialItemData letter)
    {
        var chest = reward.reward;
        _parts.Object.DestroyChildren();
        if (!chest.rewardImage.IsNull())
            _parts.Add(Icons.Image(chest.rewardImage.guid, 220), Lettering.Plain("", 30).Localized(chest.description));
        var contents = AwardsTooltip.NewList();
        contents.SetData(chest.rewards);
        _parts.Add(contents.container);
        // Chests contain at most one skin.
        var skin = chest.rewards.Where(stack => stack.stackType == StackType.CitySlotSkin).Select(stack => stack.citySlotSkin).FirstOrDefault();
        if (skin is { hasReward: true })
            _parts.Add(DescribePresents(skin.rewardInfo));
        _parts.Add(new Amount(letter.icon.guid, $"{reward.amount}", 36));
    }

    static Row DescribePresents(CitySlotSkinData.RewardData presents)
    {
        var times = new SkinRewardLocaleData(presents.nextItemDuration.value / GameTime.HOUR, presents.availableDuration.D);
        var text = Lettering.Plain("", 26).Localized(skinRewardDescription[times]);
        return new Row { Gap = 10, Align = new(.5f), Children = [Icons.Inline(presents.item.GetIcon(), 60), text] };
    }
}
