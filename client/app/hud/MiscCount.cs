/*
 * One class serves several numbers; the type given to the constructor picks the icon, the text and
 * the stacks that may fly here. `UpdateData` reads the city and the wallet afresh whenever the
 * city or the fake inventory changes, and when a stack is prepared or lands.
 */
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui;

/// <summary>Shows one number of the player that isn't in the wallet's list.</summary>
public sealed class MiscCount : UIComponent, ICounter
{
    readonly Counter _counter;
    readonly Types _type;
    Tween? _punch;

    /// <summary>
    /// The values are set by hand and leave out 1, so adding or moving a name doesn't shift the
    /// others.
    /// </summary>
    public enum Types
    {
        Population = 0,
        Level = 2,

        /// <summary>Only its picture.</summary>
        CurrentPopulation = 3,
        Prosperity = 4,
        CurrentExp = 5,
        MaxExp = 6,
        CurrentLevel = 7,
    }

    public MiscCount(Types type, float width)
    {
        _type = type;
        _counter = new Counter(type.GetIcon(), width);
        Rect.Size = _counter.Rect.Size;
        Children = [_counter];
    }

    /// <summary>
    /// Only population and prosperity accept flying stacks; the other types refuse every stack.
    /// </summary>
    public bool IsTarget(ItemStack stack) => _type switch
    {
        Types.Population => stack.stackType == StackType.Population,
        Types.Prosperity => stack.stackType == StackType.Prosperity,
        _ => false,
    };

    public void PrepareFly(ItemStack stack) => UpdateData();

    public void StartFly(ItemStack stack) { }

    public void EndFly(ItemStack stack)
    {
        UpdateData();
        _punch?.Kill();
        _punch = DropSystem.GetPunchTween(_counter.Picture);
    }

    public Vector2 GetFlyDestination() => _counter.Picture.Rect.ScreenAt(.5f, .5f);

    protected override void OnEnable()
    {
        PlayerCity.Changed += UpdateData;
        FakeInventory.OnChanged += UpdateData;
        // Both events are static and would keep calling a disabled widget if the handlers stayed.
        OwnWhileEnabled(() => PlayerCity.Changed -= UpdateData);
        OwnWhileEnabled(() => FakeInventory.OnChanged -= UpdateData);
    }

    void UpdateData()
    {
        var (city, wallet) = (PlayerCity.InstanceReadonly, Inventory.InstanceReadonly);
        // Without a city the old text stays, even for types that need only the wallet.
        if (city == null)
            return;
        // Population and prosperity include the fake inventory's adjustment: 120 with an
        // adjustment of -5 shows 115. `CurrentPopulation` falls through to the empty text.
        _counter.Text = _type switch
        {
            Types.Population => $"{city.population + FakeInventory.GetAdjustment(StackType.Population, 0):N0}",
            Types.Prosperity => $"{city.prosperity + FakeInventory.GetAdjustment(StackType.Prosperity, 0):N0}",
            Types.Level or Types.CurrentLevel => $"{wallet.level}",
            Types.CurrentExp => $"{wallet.experience:N0}",
            Types.MaxExp => $"/{wallet.MaxExperienceAtCurrentLevel:N0}",
            _ => "",
        };
        // Only these two types fill the counter's level: 30 of 120 experience gives .25.
        if (_type is Types.Level or Types.CurrentExp)
            _counter.Level = wallet.experience / (float)wallet.MaxExperienceAtCurrentLevel;
    }
}
