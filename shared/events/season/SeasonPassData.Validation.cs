/*
 * Gathers the configuration errors of a season in one result. Validate runs the base checks first,
 * then the checks here and those of the awards and the daily quest generator, which all get the
 * same result. The checks here log an error and go on, so one run can report several mistakes.
 */
namespace Corvane;

// Checks the season when the game data is built or loaded.
public partial class SeasonPassData
{
    // Messages for the game designers, in Russian. The names of the constants and methods tell what they say.
    const string NoCharacter = "Не указан персонаж";
    const string NoLongTermQuests = "Не заданы долгосрочные задания";
    const string NoNotificationAwards = "Не указаны индексы наград для уведомления о скине";
    const string NoNotificationText = "Не указан ключ для уведомления о скине";

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        ValidateScreens(result);
        ValidateLongTermQuests(result);
        awardsData.Validate(context, result);
        dailyQuestsGeneratorData.Validate(context, result);
        if (character is null)
            result.LogError(NoCharacter, Validation.Flags.Default);
        ValidateNotification(result);
    }

    static string QuestIsRepeated(LongTermQuestData quest) => $"Квест ({quest.name}) уже есть в долгосрочных заданиях";

    static string AwardIsNoSkin(NotificationAwardData award) =>
        $"Индекс в списке скинов {nameof(notificationAwards)} (index={award.awardIndex}, isGold={award.isGold}) указывает не на скин";

    /// <summary>
    /// Pairs each screen with its field name, so that the error tells which one is missing. A new
    /// required screen must be added to this list.
    /// </summary>
    void ValidateScreens(Validation.Result result)
    {
        (AssetReference Screen, string Field)[] required =
        [
            (mainScreen, nameof(mainScreen)),
            (awardScreen, nameof(awardScreen)),
            (endScreen, nameof(endScreen)),
            (offerScreen, nameof(offerScreen)),
            (ticketBuyScreen, nameof(ticketBuyScreen)),
            (goldLastChanceScreen, nameof(goldLastChanceScreen)),
        ];
        foreach (var (screen, field) in required)
            if (screen.IsNull())
                result.NoAsset(field);
    }

    void ValidateLongTermQuests(Validation.Result result)
    {
        // Shared by all packs, so a quest is also reported if its two uses are in different packs.
        // A quest listed three times gives two errors.
        var known = new HashSet<ItemId>();
        foreach (var quest in longTermQuestPacks.SelectMany(pack => pack.quests))
            if (!known.Add(quest.itemId))
                result.LogError(QuestIsRepeated(quest), Validation.Flags.Default);
        if (longTermQuestPacks.Length == 0)
            result.LogError(NoLongTermQuests, Validation.Flags.Default);
    }

    /// <summary>Checks the reminder of skins. It needs both a text and awards, and a season without it has neither.</summary>
    void ValidateNotification(Validation.Result result)
    {
        bool hasText = !skinNotification.EmptyKey;
        // Without awards, only a leftover text is an error. Having neither is valid.
        if (notificationAwards.Length == 0)
        {
            if (hasText)
                result.LogError(NoNotificationAwards, Validation.Flags.Default);
            return;
        }
        foreach (var award in notificationAwards)
        {
            // An index outside the list gives null instead of an exception. With 30 stages, index
            // 30 has no stage, so the comparison below fails and the award is reported as no skin.
            // A stage has separate awards for gold and not gold, so the same index can be right
            // for one and wrong for the other.
            var stage = awardsData.awards.ElementAtOrDefault(award.awardIndex);
            if (stage?.Get(award.isGold).ConfigAward.stackType != StackType.CitySlotSkin)
                result.LogError(AwardIsNoSkin(award), Validation.Flags.Default);
        }
        if (!hasText)
            result.LogError(NoNotificationText, Validation.Flags.Default);
    }
}
