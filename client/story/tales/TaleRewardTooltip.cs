using Corvane.Services;
using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>Shows what a reward of a tale contains, and how many letters of the inscription the player needs for it.</summary>
public sealed class TaleRewardTooltip : TooltipBase
{
    static readonly Lkey<SkinRewardLocaleData> skinRewardDescription =
        "A present every <color=yellow>[rewardDurationHours]h</color>, for <color=yellow>[availableDurationDays]d</color>";

    readonly Panel _parts;

    public TaleRewardTooltip() : this(new Panel { With = [new Column { Gap = 12, Align = new(.5f), FitsWidth = true, FitsHeight = true }] })
    {
    }

    TaleRewardTooltip(Panel parts) : base(parts)
    {
        _parts = parts;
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
        var (amount, chest) = (tale.rewards[index].amount, tale.rewards[index].reward);
        _parts.Object.DestroyChildren();
        if (!chest.rewardImage.IsNull())
            _parts.Add(Icons.Image(chest.rewardImage.guid, 220), Lettering.Plain("", 30).Localized(chest.description));
        var awards = AwardsTooltip.NewList();
        awards.SetData(chest.rewards);
        _parts.Add(awards.container);
        if (chest.rewards.FirstOrDefault(stack => stack.stackType == StackType.CitySlotSkin) is { exists: true } look
            && look.citySlotSkin is { hasReward: true, rewardInfo: var gift })
            _parts.Add(new Panel
            {
                With = [new Row { Gap = 10, Align = new(.5f) }],
                Children =
                [
                    Icons.Inline(gift.item.GetIcon(), 60),
                    Lettering.Plain("", 26).Localized(skinRewardDescription[new(gift.nextItemDuration.value / GameTime.HOUR, gift.availableDuration.D)])
                ]
            });
        _parts.Add(new Amount(tale.rewardItem!.icon.guid, $"{amount}", 36));
        if (!TutorialSystem.active)
            AnalyticsEvent.TaleTooltipOpen(tale, index).ClientTrack();
        Show(target, null);
    }
}
