using Corvane.Gui;
using Corvane.Modules;

namespace Corvane;

/// <summary>Opens screens by itself when there is something to tell and nothing else is open: so far a new level.</summary>
public sealed class AutoScreenSystem : Component
{
    /// <summary>The last reward shall arrive first.</summary>
    const float Delay = 1.2f;

    bool _isWaiting;

    protected override void OnEnable()
    {
        Inventory.Changed += TryShowScreens;
        OwnWhileEnabled(() => Inventory.Changed -= TryShowScreens);
    }

    void TryShowScreens()
    {
        if (!_isWaiting && Inventory.InstanceReadonly.AvailableLevelUp)
            ShowLevelUp().Forget();
    }

    async Task ShowLevelUp()
    {
        _isWaiting = true;
        try
        {
            await Wait.RealSeconds(Delay);
            await Wait.Until(() => IsDestroyed || ScreenController.Instance.Peek() is MainScreen);
            if (IsDestroyed)
                return;
            int level = Inventory.InstanceReadonly.LevelWithExperience;
            var response = await new Inventory.LevelUpRequest();
            await ScreenController.Screen<LevelUpScreen>().Show(new LevelUpScreen.Data(level, response.rewards ?? [])).WaitForClose();
        }
        finally
        {
            _isWaiting = false;
        }
    }
}
