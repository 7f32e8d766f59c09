using Corvane.Games;
using Corvane.Gui.Shell;
using Corvane.Shell;

namespace Corvane.Gui.Games;

/// <summary>Shows the player's progress on an expedition as a boat on a river map. During an event, it also gives the player the event's awards.</summary>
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
        _map = new(size) { StageClicked = ShowTooltip, Sign = hasScore ? _scoreSign : null };
        Children = [_map, _tooltip];
    }

    /// <summary>The score up to which the player has seen the boat move. It is stored on this device.</summary>
    public static int SeenScore { get => StorageData.Data.LastScore; private set => StorageData.Data.LastScore = value; }

    public bool Locked => _lock.Locked;

    ExpeditionEventPromoBehaviour? Promo => _expedition?.Event;

    EventPersonalAward[] Awards => Promo?.AwardData.personalAwards ?? [];

    RiverMapScale Route => new(Awards);

    public LockInstance Lock() => _lock.Lock();

    /// <summary>Shows the progress that the player saw last. <see cref="UpdateData"/> then animates what has changed.</summary>
    public void Setup(ActiveExpedition? expedition)
    {
        _expedition = expedition;
        if (Promo?.Progress is not { } progress)
        {
            ShowLandmarks();
            return;
        }
        // The player may have collected awards on another device. A score that is too high was stored during an earlier event.
        SeenScore = Math.Min(progress.Score, Math.Max(progress.lastAwardScore, SeenScore));
        ShowScore(SeenScore);
        _map.Show(Route.GetPosition(SeenScore), Route.GetStages(SeenScore));
    }

    /// <summary>Collects the awards that the player has reached, and moves the boat to each of them.</summary>
    public async Task UpdateData()
    {
        if (Locked || Promo is not { Progress: { } progress } promo)
            return;
        // Chests among the awards open automatically. They must wait until all awards have been shown.
        using var quiet = AutoScreenSystem.Lock();
        using var locked = Lock();
        int before = progress.CurrentStage;
        if (progress.HasAvailableStageAwards)
            await promo.Send(new Promotions.ExpeditionClaimStageReward { data = promo.Data });
        await ShowNewProgress(before);
    }

    /// <summary>Moves the boat to the player's score. At each award that it reaches, a screen shows the award.</summary>
    /// <param name="before">The number of awards that the player had before.</param>
    async Task ShowNewProgress(int before)
    {
        if (Promo is not { Progress: { } progress } promo || SeenScore >= progress.Score)
            return;
        int score = SeenScore = progress.Score;
        // Until their screens open, the counters leave out all these awards, although the wallet already contains them.
        FakeStack[] awards = [.. Awards.Take(before..progress.CurrentStage).Select(award => new FakeStack(GetAwards(award)).Fly())];
        try
        {
            for (int i = 0; i < awards.Length; i++)
            {
                await MoveTo(Route.GetScore(before + i));
                await ScreenController.Screen<AwardsScreen>()
                    .Show(new AwardsScreen.Gift(awards[i].items, promo.Data.tutorialCharacter?.icon.guid ?? AwardsScreen.DefaultPerson, held: awards[i]))
                    .WaitForClose();
            }
            await MoveTo(score);
        }
        finally
        {
            foreach (var award in awards)
                award.Dispose();
        }
    }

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
            _tooltip.Show(gift, [ItemStack.EventScore(promo.Data, Route.GetScore(stage)), .. GetAwards(Awards[stage])]);
    }

    /// <summary>Shows the progress on an expedition without an event. Its stages are the landmarks that the player can build.</summary>
    void ShowLandmarks()
    {
        if (_expedition?.Data is not { } data)
            return;
        SceneId[] landmarks = data.AllScenes.First().landmarks;
        RiverMap.Stage[] stages = [.. data.elements.OfType<ENodeNeedResources>()
            .Where(node => landmarks.Contains(node.sceneRef.id))
            .OrderBy(node => node.fileId)
            .Select(node => new RiverMap.Stage(Expeditions.InstanceReadonly.IsNodeCompleted(node)))];
        _map.Show(stages.Count(stage => stage.IsReached) / (float)Math.Max(1, stages.Length), stages);
    }

    ItemStack[] GetAwards(EventPersonalAward award) => Promo!.AwardData.GetAwardBlock(award.blockIndex).awards;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        public int LastScore;

        public static StorageData Data => Storage.Player();
    }

    sealed class Storage : LocalStorage.LocalStorageData<ExpeditionAwardProgressView, StorageData>;
}
