namespace Corvane.Gui.Town;

/// <summary>Shows the remaining time until the dog arrives, or until its house is finished.</summary>
public sealed class FarmDogTeaserScreen : UIScreen, IScreenSetup
{
    static readonly Lkey DogHeader = "Somebody is coming";
    static readonly Lkey DogDesc = "Two eyes are peering out of the farmhouse. Give him time: he has to get used to you.";
    static readonly Lkey BuildDoghouseHeader = "A house of his own";
    static readonly LFarmDogNameKey BuildDoghouseDesc = "[dog] needs a roof of his own. Ted is building it after work.";

    readonly Popup _popup = new("", 780, 640);
    readonly UIComponent _dogTeaserRoot = Icons.Image("dog", 230), _doghouseTeaserRoot = Icons.Image("doghouse", 260);
    readonly Label _timerDescription = Lettering.Sentence("", 30);
    readonly DisplayTimer _timer;

    public FarmDogTeaserScreen()
    {
        var bar = new Bar(Tone.Honey, 52) { Rect = { Anchor = Anchor.Bottom, Position = new(0, 46), Size = new(420, 52) } };
        _timer = new() { progressBar = new(bar, ProgressBarFormat.Countdown), onTimer = Close };
        _popup.Closing = Close;
        foreach (var picture in (UIComponent[])[_dogTeaserRoot, _doghouseTeaserRoot])
        {
            picture.Rect.Anchor = Anchor.Top;
            picture.Rect.Position = new(0, -50);
        }
        _timerDescription.MaxWidth = 640;
        _timerDescription.Rect.Anchor = Anchor.Bottom;
        _timerDescription.Rect.Position = new(0, 124);
        foreach (var part in (UIComponent[])[_dogTeaserRoot, _doghouseTeaserRoot, _timerDescription, bar])
            _popup.Content.Object.AddChild(part);
        With = [_timer];
        Children = [_popup];
    }

    public Task Setup()
    {
        var dog = FarmDog.InstanceReadonly;
        _dogTeaserRoot.Object.Active = !dog.UnlockedDog;
        _doghouseTeaserRoot.Object.Active = dog.UnlockedDog;
        _timer.range = TimeRange.FromEnd(dog.endTime, dog.UnlockedDog ? FarmDogData.Instance.doghouseBuildTime : FarmDogData.Instance.dogUnlockTime);
        _popup.Board.Localized(dog.UnlockedDog ? BuildDoghouseHeader : DogHeader);
        _timerDescription.Localized(dog.UnlockedDog ? BuildDoghouseDesc : DogDesc);
        return Task.CompletedTask;
    }
}
