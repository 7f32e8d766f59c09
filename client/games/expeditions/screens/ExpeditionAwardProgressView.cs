using Corvane.Games;
using Corvane.Gui.Shell;
using Corvane.Shell;

namespace Corvane.Gui.Games;

/// <summary>Shows how far the player has come on an expedition, as a boat on a river map. Also collects the awards of its event, and shows them.</summary>
public sealed partial class ExpeditionAwardProgressView : UIComponent
{
    /// <summary>The pause before and after each movement of the boat, in seconds.</summary>
    const float Pause = .3f;

    readonly RiverMap _map;
    readonly AwardsTooltip _tooltip = new();
    readonly ItemStackView _score = new(46);
    readonly Bubble _scoreSign;
    readonly NestedLock _lock = new();
    ActiveExpedition? _expedition;

    /// <param name="size">The size of the map, in UI units.</param>
    /// <param name="hasScore">Whether a sign above the boat shows the score.</param>
    public ExpeditionAwardProgressView(Vector2 size, bool hasScore = false)
    {
        Rect.Size = size;
        _scoreSign = new(_score) { Color = Tone.Honey.Light, Padding = new(16, 8), TailLength = 18, Radius = 22 };
        _scoreSign.Object.Active = false;
        _map = new(size, hasScore ? _scoreSign : null) { StageClicked = ShowTooltip };
        Children = [_map, _tooltip];
    }

    /// <summary>The score up to which the player has seen the boat move. It is stored on this device.</summary>
    public static int SeenScore { get => StorageData.Data.LastScore; private set => StorageData.Data.LastScore = value; }

    /// <summary>Whether awards are being collected and shown. <see cref="UpdateData"/> does nothing in the meantime.</summary>
    public bool Locked => _lock.Locked;

    ExpeditionEventPromoBehaviour? Promo => _expedition?.Event;

    /// <summary>The stages of the event, each with the award for reaching it.</summary>
    EventPersonalAward[] Stages => Promo?.AwardData.personalAwards ?? [];

    /// <summary>Converts scores of the event into positions on the map.</summary>
    RiverMapScale Route => new(Stages);

    public LockInstance Lock() => _lock.Lock();

    /// <summary>Shows the progress that the player saw last. <see cref="UpdateData"/> then animates what has changed.</summary>
    public void Setup(ActiveExpedition? expedition)
    {
        _expedition = expedition;
        if (Promo?.Progress is { } progress)
        {
            // The player may have collected awards on another device.
            int seen = Math.Max(SeenScore, progress.lastAwardScore);
            // A score that is too high was stored during an earlier event.
            SeenScore = Math.Min(seen, progress.Score);
            ShowScore(SeenScore);
            _map.Show(Route.GetPosition(SeenScore), Route.GetStages(SeenScore));
        }
        else if (expedition != null)
            _map.ShowLandmarks(expedition.Data);
    }

    /// <summary>Collects the awards that the player has reached, and moves the boat to each of them. Does nothing without an event.</summary>
    public async Task UpdateData()
    {
        if (Locked || Promo is not { Progress: { } progress } promo)
            return;
        // Chests among the awards open automatically. They must wait until all awards have been shown.
        using var chestsWait = AutoScreenSystem.Lock();
        using var locked = Lock();
        int stagesBefore = progress.CurrentStage;
        if (progress.HasAvailableStageAwards)
            await promo.Send(new Promotions.ExpeditionClaimStageReward { data = promo.Data });
        await ShowNewProgress(stagesBefore);
    }

    /// <summary>Moves the boat to the player's score. At each stage that it reaches, a screen shows the award.</summary>
    /// <param name="stagesBefore">The number of stages whose awards the player already had.</param>
    async Task ShowNewProgress(int stagesBefore)
    {
        if (Promo is not { Progress: { } progress } promo || SeenScore >= progress.Score)
            return;
        int score = progress.Score;
        // Stored before the boat moves, so that the awards aren't shown again if the player quits in the meantime.
        SeenScore = score;
        // The wallet already contains all these awards, but the counters leave out each of them until the player has seen it.
        FakeStack[] awards = [.. Stages.Take(stagesBefore..progress.CurrentStage).Select(stage => new FakeStack(GetAwards(stage)).Fly())];
        using var release = new Finally(() => Array.ForEach(awards, award => award.Dispose()));
        string person = promo.Data.tutorialCharacter?.icon.guid ?? AwardsScreen.DefaultPerson;
        for (int i = 0; i < awards.Length; i++)
        {
            await MoveTo(Route.GetScore(stagesBefore + i));
            var gift = new AwardsScreen.Gift(awards[i].items, person, held: awards[i]);
            await ScreenController.Screen<AwardsScreen>().Show(gift).WaitForClose();
        }
        await MoveTo(score);
    }

    /// <summary>Moves the boat. Clicks are ignored until it has arrived.</summary>
    async Task MoveTo(int score)
    {
        using var locked = ScreenController.LockScreen();
        await Pause;
        ShowScore(score);
        await _map.MoveTo(Route.GetPosition(score), Route.GetStages(score));
        await Pause;
    }

    void ShowScore(int score)
    {
        _scoreSign.Object.Active = score > 0;
        _score.SetData(ItemStack.EventScore(Promo!.Data, score));
    }

    void ShowTooltip(int stage, UIRect gift)
    {
        if (Promo is { } promo)
            _tooltip.Show(gift, [ItemStack.EventScore(promo.Data, Route.GetScore(stage)), .. GetAwards(Stages[stage])]);
    }

    ItemStack[] GetAwards(EventPersonalAward stage) => Promo!.AwardData.GetAwardBlock(stage.blockIndex).awards;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        public int LastScore;

        public static StorageData Data => Storage.Player();
    }

    sealed class Storage : LocalStorage.LocalStorageData<ExpeditionAwardProgressView, StorageData>;
}
