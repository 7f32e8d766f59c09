/*
 * Counts down to the dog's end time and closes by itself when that is reached. Setup chooses the
 * picture, texts and length of the wait by UnlockedDog: while it is false, the dog is still to
 * come, and afterwards its house is awaited. The choice is made only in Setup, so an open screen
 * doesn't change from one wait to the other.
 */
namespace Corvane.Gui.Town;

/// <summary>Shows the remaining time until the dog arrives, or until its house is finished.</summary>
public sealed class FarmDogTeaserScreen : PopupScreen, IScreenSetup
{
    static readonly Lkey DogHeader = "Somebody is coming";
    static readonly Lkey DogDesc = "Two eyes are peering out of the farmhouse. Give him time: he has to get used to you.";
    static readonly Lkey BuildDoghouseHeader = "A house of his own";
    static readonly LFarmDogNameKey BuildDoghouseDesc = "[dog] needs a roof of his own. Ted is building it after work.";

    /// <summary>
    /// Both pictures take the same place, so only one may be active.
    /// </summary>
    readonly UIComponent _dogTeaserRoot = Icons.Image("dog", 230), _doghouseTeaserRoot = Icons.Image("doghouse", 260);
    readonly Label _timerDescription = Lettering.Sentence("", 30).WrappedAt(640);
    readonly DisplayTimer _timer;

    public FarmDogTeaserScreen() : base(title: null, 780, 640)
    {
        var bar = new Bar(Tone.Honey, 52);
        _timer = new() { progressBar = new(bar, ProgressBarFormat.Countdown), onTimer = Close };
        Content.Add(
            _dogTeaserRoot.In(Anchor.Top, new(0, 50, 0, 0)),
            _doghouseTeaserRoot.In(Anchor.Top, new(0, 50, 0, 0)),
            _timerDescription.In(Anchor.Bottom, new(0, 0, 0, 124)),
            bar.Sized(420, 52).In(Anchor.Bottom, new(0, 0, 0, 46)));
        With = [_timer];
    }

    public Task Setup()
    {
        var dog = FarmDog.InstanceReadonly;
        _dogTeaserRoot.Object.Active = !dog.UnlockedDog;
        _doghouseTeaserRoot.Object.Active = dog.UnlockedDog;
        // The range reaches back from the end time by the whole wait, so the bar includes time
        // that passed before the screen opened. With a wait of 60 minutes and 15 left, it began 45
        // minutes ago.
        _timer.range = TimeRange.FromEnd(dog.endTime, dog.UnlockedDog ? FarmDogData.Instance.doghouseBuildTime : FarmDogData.Instance.dogUnlockTime);
        Popup.Board.Localized(dog.UnlockedDog ? BuildDoghouseHeader : DogHeader);
        _timerDescription.Localized(dog.UnlockedDog ? BuildDoghouseDesc : DogDesc);
        return Task.CompletedTask;
    }
}
