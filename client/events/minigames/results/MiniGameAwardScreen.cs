using Corvane.Gui.Shell;

namespace Corvane.Gui.Events;

/// <summary>Shows possible awards in gift boxes, then closes and shuffles the boxes. The player chooses one of them.</summary>
/// <remarks>Every box gives the same award, which the profile already contains. Each mini-game derives its own screen.</remarks>
public abstract class MiniGameAwardScreen
    : UIScreen, IRewardScreen, IScreenSetup<Promotions.CompleteMinigameResponse>, IScreenSetup<MiniGameAwardScreen.Gift>, IPointerClick
{
    const int Boxes = 3, Swaps = 6;
    const float Step = 440, SwapTime = .26f, SwapHeight = 120;

    static readonly Lkey TapToShuffle = "Click to shuffle the boxes", ChooseBox = "Choose a box!";

    readonly Image _rays = Icons.Image("fx-rays", 2100);
    readonly Ribbon _tooltipText = new("", Tone.Berry, 56, 640) { Rect = { Position = new(0, 330) } };
    readonly Panel _awardsRoot = new() { Rect = { Size = new(Boxes * Step, MiniGameAwardView.Size * 2), Position = new(0, -120) } };
    readonly MiniGameAwardView[] _awardViews = [.. Enumerable.Range(0, Boxes).Select(_ => new MiniGameAwardView())];
    Gift _gift;
    Progress _progress;

    protected MiniGameAwardScreen()
    {
        _rays.Color = Color.Hex(0xFFF1C4, .35f);
        foreach (var box in _awardViews)
        {
            box.Clicked = () => OnClickBox(box);
            _awardsRoot.Add(box);
        }
        With = [new TouchArea()];
        Children = [_rays, _awardsRoot, _tooltipText];
    }

    /// <param name="person">The name of an icon. It shows the character who hands over the gift.</param>
    public readonly record struct Gift(Promotions.CompleteMinigameResponse response, string person);

    enum Progress { WaitsForTap, Shuffles, CanChoose, Chosen }

    public bool CanChoose => _progress == Progress.CanChoose;
    public IReadOnlyList<UIComponent> AwardViews => _awardViews;

    protected override SoundData? openSound => SoundConfig.C.awardsScreenOpen;

    /// <summary>Returns whether there are several possible awards. With only one, this screen isn't needed.</summary>
    public static bool HasChoice(Promotions.CompleteMinigameResponse response) =>
        (response.PossibleAwards ?? []).DistinctBy(award => award.GetIconSprite()).Skip(1).Any();

    /// <summary>The time after which the gift boxes close and are shuffled even without a click, in seconds.</summary>
    protected virtual float tapWaitingTime => 5;

    public Task Setup(Promotions.CompleteMinigameResponse response) => Setup(new Gift(response, AwardsScreen.DefaultPerson));

    public Task Setup(Gift gift)
    {
        _gift = gift;
        _progress = Progress.WaitsForTap;
        Sprite[] pictures = [.. ChoosePictures(gift.response)];
        for (int i = 0; i < Boxes; i++)
        {
            _awardViews[i].SetData(pictures.Length > 0 ? pictures[i % pictures.Length] : null);
            _awardViews[i].Rect.Position = new((i - (Boxes - 1) / 2f) * Step, -MiniGameAwardView.Size / 2);
        }
        _tooltipText.Localized(TapToShuffle);
        _tooltipText.Object.Active = true;
        return Task.CompletedTask;
    }

    /// <summary>Closes and shuffles the boxes instead of closing the screen, because the player must still choose a box.</summary>
    public override void OutsideClick() => StartBlend();

    public void OnPointerClick(PointerEvent e) => StartBlend();

    protected internal override Task OnActivate(bool push)
    {
        if (push)
            ShuffleLater().Forget();
        return base.OnActivate(push);
    }

    protected override void Arrange() => _awardsRoot.Object.Scale = new(FitWidth(Boxes * Step));

    /// <summary>Returns the pictures that the gift boxes show before they close. One of them is the award that the player gets.</summary>
    static List<Sprite> ChoosePictures(Promotions.CompleteMinigameResponse response)
    {
        var won = response.Awards?.Select(award => award.GetIconSprite()).FirstOrDefault(picture => picture != null);
        Sprite[] others = [.. (response.PossibleAwards ?? [])
            .Select(award => award.GetIconSprite())
            .OfType<Sprite>()
            .Distinct()
            .Where(picture => picture != won)];
        List<Sprite> pictures = [.. others.RandomSublist(won == null ? Boxes : Boxes - 1)];
        if (won != null)
            pictures.Insert(Random.Shared.Next(pictures.Count + 1), won);
        return pictures;
    }

    void StartBlend()
    {
        if (_progress == Progress.WaitsForTap)
            Shuffle().Forget();
    }

    async Task ShuffleLater()
    {
        var gift = _gift;
        await Wait.RealSeconds(tapWaitingTime);
        // Otherwise, the screen has closed in the meantime, and may have opened again with another gift.
        if (gift == _gift && active)
            StartBlend();
    }

    async Task Shuffle()
    {
        _progress = Progress.Shuffles;
        _tooltipText.Object.Active = false;
        using (ScreenController.LockScreen())
        {
            await Task.WhenAll(_awardViews.Select(box => box.Close()));
            for (int i = 0; i < Swaps && !IsDestroyed; i++)
            {
                int first = Random.Shared.Next(Boxes);
                await Swap(_awardViews[first], _awardViews[(first + 1 + Random.Shared.Next(Boxes - 1)) % Boxes]);
            }
        }
        if (IsDestroyed)
            return;
        foreach (var box in _awardViews)
            box.Idle().Forget();
        _tooltipText.Localized(ChooseBox);
        _tooltipText.Object.Active = true;
        _progress = Progress.CanChoose;
    }

    /// <summary>Animates two boxes that change places, one passing behind the other.</summary>
    static Task Swap(MiniGameAwardView one, MiniGameAwardView other)
    {
        Vector2 from = one.Rect.Position, to = other.Rect.Position;
        return one.Animate(0, 1, SwapTime, progress =>
        {
            var aside = new Vector2(0, SwapHeight * MathF.Sin(progress * MathF.PI));
            one.Rect.Position = Vector2.Lerp(from, to, progress) + aside;
            other.Rect.Position = Vector2.Lerp(to, from, progress) - aside;
        }, Ease.InOutQuad).InRealTime().Ended;
    }

    void OnClickBox(MiniGameAwardView box)
    {
        StartBlend();
        if (_progress != Progress.CanChoose)
            return;
        _progress = Progress.Chosen;
        DropSystem.GetPunchTween(box.Object);
        ShowAward().Forget();
    }

    async Task ShowAward()
    {
        ItemStack[] awards = _gift.response.Awards ?? [];
        if (Array.Find(_gift.response.RawAwards ?? [], award => award.stackType == StackType.DropTable) is { exists: true } chest)
            await ScreenController.Screen<ChestScreen>().Show(new ChestScreen.Data(chest.dropTable, awards)).WaitForClose();
        else
            await ScreenController.Screen<AwardsScreen>().Show(new AwardsScreen.Gift(awards, _gift.person)).WaitForClose();
        Close();
    }
}
