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

    /// <summary>The values in the text about a skin that gives rewards.</summary>
    public record struct SkinRewardLocaleData(int rewardDurationHours, int availableDurationDays);

    /// <summary>Shows what a reward in the running tale's inscription contains, unless the player already has it.</summary>
    public void ShowIfMissing(Inscription inscription, int index)
    {
        if (Tales.InstanceReadonly.progress is { } progress && index >= progress.rewards)
            Show(inscription.RewardViews[index].Rect, progress.id, index);
    }

    /// <param name="index">The index of the reward. A negative number means the last one.</param>
    /// <param name="closes">Whether the tooltip closes when the player presses something else.</param>
    public void Show(UIRect target, TaleData tale, int index, bool closes = true)
    {
        autoClose = closes;
        index = index < 0 ? tale.rewards.Length - 1 : index;
        Fill(tale.rewards[index], tale.rewardItem!);
        // Analytics count clicks of the player. Tutorials open the tooltip themselves.
        if (!TutorialSystem.active)
            AnalyticsEvent.TaleTooltipOpen(tale, index).ClientTrack();
        Show(target, null);
    }

    void Fill(TaleData.ProgressReward reward, SpecialItemData letter)
    {
        var chest = reward.reward;
        _parts.Object.DestroyChildren();
        if (!chest.rewardImage.IsNull())
            _parts.Add(Icons.Image(chest.rewardImage.guid, 220), Lettering.Plain("", 30).Localized(chest.description));
        var awards = AwardsTooltip.NewList();
        awards.SetData(chest.rewards);
        _parts.Add(awards.container);
        var skins = chest.rewards.Where(stack => stack.stackType == StackType.CitySlotSkin).Select(stack => stack.citySlotSkin);
        if (skins.FirstOrDefault() is { hasReward: true, rewardInfo: var gift })
        {
            var times = new SkinRewardLocaleData(gift.nextItemDuration.value / GameTime.HOUR, gift.availableDuration.D);
            var text = Lettering.Plain("", 26).Localized(skinRewardDescription[times]);
            _parts.Add(new Row { Gap = 10, Align = new(.5f), Children = [Icons.Inline(gift.item.GetIcon(), 60), text] });
        }
        _parts.Add(new Amount(letter.icon.guid, $"{reward.amount}", 36));
    }
}
