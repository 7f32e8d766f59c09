namespace Corvane;

/// <summary>The sounds of the game by what they tell.</summary>
public static class SoundConfig
{
    public static readonly SoundData defaultButtonClick = Sound("tap"), defaultPanelOpen = Sound("open"), defaultPanelClose = Sound("close"),
        defaultEntityTapEvent = Sound("tap"), notPossible = Sound("error"),
        sow = Sound("plant"), harvest = Sound("harvest"), feedAnimals = Sound("feed"), chop = Sound("chop"), fillMill = Sound("pop"),
        dropItem = Sound("collect"), dropMoney = Sound("coins"), dropCash = Sound("gems"), buySpeedup = Sound("gems"),
        dropXP = Sound("pop"), dropBlastMoves = Sound("pop"),
        flyoutItem = Sound("pop"), flyoutMoney = Sound("pop"), flyoutCash = Sound("pop"), flyoutXP = Sound("pop"), flyoutBlastMoves = Sound("pop"),
        startConstructEvent = Sound("build"), finishConstructEvent = Sound("built"), finishConstructPremiumDoghouseEvent = Sound("built"), levelup = Sound("levelUp");

    /// <summary>Reads them all, so that none comes late when it is first played.</summary>
    public static Task LoadAsync() => Task.WhenAll(
        new[]
        {
            defaultButtonClick, defaultPanelOpen, defaultPanelClose, notPossible, sow, harvest, feedAnimals, chop, fillMill,
            dropItem, dropMoney, dropCash, startConstructEvent, finishConstructEvent, levelup,
        }.Select(sound => App.Assets.LoadAsync<SoundClip>(sound.asset.guid)));

    /// <summary>A little different each time, since many of them come in rows.</summary>
    static SoundData Sound(string clip) => new() { asset = { guid = clip }, minPitch = .96f, maxPitch = 1.04f };
}
