using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Shows tips: a character in the world suggests what the player can do. There is only one tip at a time, and none while the player is busy.</summary>
public sealed class GameSceneTips : WorldComponent<GameSceneTips>
{
    /// <summary>The minimum time between two searches for a tip, in seconds.</summary>
    const float LeastDelay = 1;

    readonly List<Tip> _tips = [];

    /// <summary>The time before the next tip, in seconds. A negative number means the usual time.</summary>
    float _nextTipDelay = -1;

    public Tip? CurrentTip { get; private set; }

    static bool IsPlayerBusy => TutorialSystem.active || MainScreen.Instance is { IsEditing: true };

    /// <summary>Whether the scene was unloaded or the player has logged out.</summary>
    bool IsOver => IsDestroyed || Profile.current == null;

    public static Tip CreateTip(TipData data)
    {
        var entities = GlobalConfigs.Instance.entities;
        var characters = GlobalConfigs.Instance.characters;
        return data.id switch
        {
            TipId.SowField => new TipSowField(data),
            TipId.FeedCows => new TipFeedCows(data),
            TipId.BuildMilkFactory => new TipBuildBuilding(data, entities.milkFactory, TipTexts.BuildMilkFactory),
            TipId.BuildChickenCoop => new TipBuildBuilding(data, entities.chickenCoop, TipTexts.BuildChickenCoop),
            TipId.RebuildAppleTree => new TipRebuildAppleTree(data),
            TipId.BuildAppleTree => new TipBuildAppleTree(data),
            TipId.CollectApple => new TipCollectApple(data),
            TipId.CollectField => new TipCollectField(data),
            TipId.BuildSugarFactory => new TipBuildBuilding(data, entities.sugarFactory, TipTexts.BuildSugarFactory),
            TipId.BuildBeverageFactory => new TipBuildBuilding(data, entities.beverageFactory, TipTexts.BuildBeverageFactory),
            TipId.CollectGrass => new TipCollectGrass(data),
            TipId.CollectBread => new TipCollectBread(data),
            TipId.CollectOrder => new TipCollectOrder(data),
            TipId.ScaffoldSmallHouse => new TipScaffoldCityRemove(data, TipTexts.ScaffoldSmallHouse, characters.lily, district: 0, level: 1),
            TipId.BuildSnackFactory => new TipBuildBuilding(data, entities.snackFactory, TipTexts.BuildSnackFactory),
            TipId.HouseProsperity => new TipHouseProsperity(data),
            TipId.CottageProsperity => new TipCottageProsperity(data),
            TipId.ScaffoldRayHouse => new TipScaffoldCityRemove(data, TipTexts.ScaffoldRayHouse, characters.ray, district: 0, level: 0),
            TipId.ScaffoldRayHouseUpgrade => new TipScaffoldCityRemove(data, TipTexts.ScaffoldRayHouseUpgrade, characters.ray, district: 0, level: 1),
            TipId.BuyCows => new TipBuyCows(data),
            TipId.ProduceBread => new TipProduceBread(data),
            TipId.BuildLamasMill => new TipBuildLamasMill(data),
            _ => throw new ArgumentOutOfRangeException(nameof(data), data.id, null),
        };
    }

    public override void WorldLoaded()
    {
        foreach (var data in TipsData.Instance.tips.Where(data => !Tutorial.InstanceReadonly.IsFinished(data)))
            if (_tips.Exists(tip => tip.Data.id == data.id))
                Log.Warning($"Duplicate tips id {data.id}");
            else
                _tips.Add(CreateTip(data));
        Own(Clear);
        Run().Forget();
    }

    /// <summary>Completes the visible tip after the player has read it, and gives the reward.</summary>
    public async Task CompleteCurrentTip()
    {
        // Keep the tip in a variable: another one may be visible before the server has responded.
        if (CurrentTip is not { } tip)
            return;
        var position = tip.Position;
        Inventory.RewardsResponse response;
        try
        {
            response = await new Tutorial.CompleteTip { id = tip.Data.id };
        }
        catch
        {
            tip.Subscribe();
            throw;
        }
        if (position is { } source)
            DropSystem.Drop(response.rewards ?? [], source, waitDelay: 2);
        bool isFinished = Tutorial.InstanceReadonly.IsFinished(tip.Data);
        if (isFinished)
            Remove(tip);
        else
            tip.SetCooldown();
        _nextTipDelay = tip.Data.customNextDelay;
        tip.Hide(complete: isFinished);
        if (CurrentTip == tip)
            CurrentTip = null;
        AutoScreenSystem.TryShowScreens().Forget();
    }

    async Task Run()
    {
        bool waitsFirst = false;
        while (_tips.Count > 0 && !IsOver)
        {
            if (waitsFirst)
                await Wait.Seconds(MathF.Max(LeastDelay, _nextTipDelay < 0 ? TipsData.Instance.showDelay : _nextTipDelay));
            waitsFirst = true;
            // The character of the last tip may still be disappearing.
            await Task.WhenAll(_tips.Select(tip => tip.CharacterReturned));
            await Wait.Until(() => IsOver || !IsPlayerBusy && FirstStartTutorial.Completed);
            if (IsOver)
                return;
            foreach (var old in _tips.Where(tip => !tip.IsActual).ToList())
                Remove(old);
            if (_tips.Find(tip => !tip.Cooldown && tip.CanShow) is not { } next)
                continue;
            await next.Show();
            if (IsOver)
            {
                next.Hide(complete: false);
                return;
            }
            CurrentTip = next;
            waitsFirst = await WaitToHide(next);
        }
    }

    /// <summary>Waits until a tip has to disappear, and hides it.</summary>
    /// <returns>False if the tip was hidden because the player is busy. The search for the next tip then starts without the usual wait.</returns>
    async Task<bool> WaitToHide(Tip tip)
    {
        while (CurrentTip == tip && !IsOver)
        {
            if (IsPlayerBusy || tip.CanHide)
            {
                _nextTipDelay = tip.Data.customNextDelay;
                tip.Hide(complete: false);
                CurrentTip = null;
                return !IsPlayerBusy;
            }
            await Wait.Seconds(tip.CanHideDelay);
        }
        return true;
    }

    void Remove(Tip tip)
    {
        _tips.Remove(tip);
        tip.Dispose();
    }

    void Clear()
    {
        CurrentTip?.Hide(complete: false);
        CurrentTip = null;
        foreach (var tip in _tips)
            tip.Dispose();
        _tips.Clear();
    }
}
