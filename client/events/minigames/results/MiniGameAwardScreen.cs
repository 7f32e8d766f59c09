using Corvane.Gui.Shell;

namespace Corvane.Gui.Events;

/// <summary>Shows possible awards in gift boxes, then closes and shuffles the boxes. The player chooses one of them.</summary>
/// <remarks>Every box gives the same award, which the profile already contains. Each mini-game derives its own screen.</remarks>
public abstract class MiniGameAwardScreen
    : UIScreen, IRewardScreen, IScreenSetup<Promotions.CompleteMinigameResponse>, IScreenSetup<MiniGameAwardScreen.Gift>, IPointerClick
{
    const int Boxes = 3;
    const float BoxDistance = 440;

    static readonly Lkey TapToShuffle = "Click to shuffle the boxes", ChooseBox = "Choose a box!";

    readonly Image _rays = Icons.Image("fx-rays", 2100);
    readonly Ribbon _tooltipText = new("", Tone.Berry, 56, 640) { Rect = { Position = new(0, 330) } };
    readonly Panel _awardsRoot = new() { Rect = { Size = new(Boxes * BoxDistance, MiniGameAwardView.Size * 2), Position = new(0, -120) } };
    readonly MiniGameAwardView[] _awardViews = [.. Enumerable.Range(0, Boxes).Select(_ => new MiniGameAwardView())];
    Gift _gift;
    Progress _progress;

    protected MiniGameAwardScreen()
    {
        _rays.Color = Color.Hex(0xFFF1C4, .35f);
        foreach (var box in _awardViews)
            box.Clicked = () => OnClickBox(box);
        _awardsRoot.Add(_awardViews);
        With = [new TouchArea()];
        Children = [_rays, _awardsRoot, _tooltipText];
    }

    /// <param name="person">The name of an icon. It shows the character who hands over the gift.</param>
    public readonly record struct Gift(Promotions.CompleteMinigameResponse response, string person);

    enum Progress { WaitsForTap, Shuffles, CanChoose, Chosen }

    public bool CanChoose => _progress == Progress.CanChoose;
    public IReadOnlyList<UIComponent> AwardViews => _awardViews;

    protected override SoundData? openSound => SoundConfig.C.awardsScreenOpen;

    /// <summary>The time after which the gift boxes close and are shuffled even without a click, in seconds.</summary>
    protected virtual float tapWaitingTime => 5;

    /// <summary>Returns whether there are several possible awards. With only one, this screen isn't needed. Awards with the same icon count as one.</summary>
    public static bool HasChoice(Promotions.CompleteMinigameResponse response) =>
        (response.PossibleAwards ?? []).DistinctBy(award => award.GetIconSprite()).Skip(1).Any();

    public Task Setup(Promotions.CompleteMinigameResponse response) => Setup(new Gift(response, AwardsScreen.DefaultPerson));

    public Task Setup(Gift gift)
    {
        _gift = gift;
        _progress = Progress.WaitsForTap;
        var pictures = ChoosePictures(gift.response);
        for (int i = 0; i < Boxes; i++)
        {
            _awardViews[i].SetData(pictures.Length > 0 ? pictures[i % pictures.Length] : null);
            _awardViews[i].Rect.Position = new((i - (Boxes - 1) / 2f) * BoxDistance, -MiniGameAwardView.Size / 2);
        }
        _tooltipText.Localized(TapToShuffle);
        _tooltipText.Object.Active = true;
        return Task.CompletedTask;
    }

    /// <summary>Shuffles the boxes instead of closing the screen, because the player must still choose one.</summary>
    public override void OutsideClick() => StartBlend().Forget();

    public void OnPointerClick(PointerEvent e) => StartBlend().Forget();

    protected internal override Task OnActivate(bool push)
    {
        if (push)
            ShuffleLater().Forget();
        return base.OnActivate(push);
    }

    protected override void Arrange() => _awardsRoot.Object.Scale = new(FitWidth(Boxes * BoxDistance));

    /// <summary>Returns the pictures that the gift boxes show before they close. One of them is the award that the player gets.</summary>
    static Sprite[] ChoosePictures(Promotions.CompleteMinigameResponse response)
    {
        Sprite[] won = [.. GetPictures(response.Awards).Take(1)], others = [.. GetPictures(response.PossibleAwards).Except(won)];
        Sprite[] pictures = [.. won, .. others.RandomSublist(Boxes - won.Length)];
        Random.Shared.Shuffle(pictures);
        return pictures;
    }

    static IEnumerable<Sprite> GetPictures(ItemStack[]? awards) => (awards ?? []).Select(award => award.GetIconSprite()).OfType<Sprite>();

    async Task ShuffleLater()
    {
        var gift = _gift;
        await Wait.RealSeconds(tapWaitingTime);
        // Otherwise, the screen has closed in the meantime, and may have opened again with another gift.
        if (gift == _gift && active)
            await StartBlend();
    }

    /// <summary>Closes and shuffles the boxes, and then lets the player choose one. Does nothing if this has already begun.</summary>
    async Task StartBlend()
    {
        if (_progress != Progress.WaitsForTap)
            return;
        _progress = Progress.Shuffles;
        _tooltipText.Object.Active = false;
        using (ScreenController.LockScreen())
            await Shuffle();
        if (IsDestroyed)
            return;
        foreach (var box in _awardViews)
            box.Idle().Forget();
        _tooltipText.Localized(ChooseBox);
        _tooltipText.Object.Active = true;
        _progress = Progress.CanChoose;
    }

    /// <summary>Closes the boxes, and then swaps random pairs of them.</summary>
    async Task Shuffle()
    {
        const int swaps = 6;
        await Task.WhenAll(_awardViews.Select(box => box.Close()));
        for (int i = 0; i < swaps && !IsDestroyed; i++)
        {
            int first = Random.Shared.Next(Boxes), second = (first + 1 + Random.Shared.Next(Boxes - 1)) % Boxes;
            await Swap(_awardViews[first], _awardViews[second]);
        }
    }

    /// <summary>Animates two boxes that change places, one passing behind the other.</summary>
    static Task Swap(MiniGameAwardView one, MiniGameAwardView other)
    {
        const float seconds = .26f, height = 120;
        Vector2 from = one.Rect.Position, to = other.Rect.Position;
        return one.Animate(0, 1, seconds, progress =>
        {
            var aside = new Vector2(0, height * MathF.Sin(progress * MathF.PI));
            one.Rect.Position = Vector2.Lerp(from, to, progress) + aside;
            other.Rect.Position = Vector2.Lerp(to, from, progress) - aside;
        }, Ease.InOutQuad).InRealTime().Ended;
    }

    void OnClickBox(MiniGameAwardView box)
    {
        if (CanChoose)
            ShowAward(box).Forget();
        else
            // A click on a box doesn't reach the screen, but must have the same effect.
            StartBlend().Forget();
    }

    async Task ShowAward(MiniGameAwardView box)
    {
        _progress = Progress.Chosen;
        DropSystem.GetPunchTween(box.Object);
        ItemStack[] awards = _gift.response.Awards ?? [];
        if (Array.Find(_gift.response.RawAwards ?? [], award => award.stackType == StackType.DropTable) is { exists: true } chest)
            await ScreenController.Screen<ChestScreen>().Show(new ChestScreen.Data(chest.dropTable, awards)).WaitForClose();
        else
            await ScreenController.Screen<AwardsScreen>().Show(new AwardsScreen.Gift(awards, _gift.person)).WaitForClose();
        Close();
    }
}
