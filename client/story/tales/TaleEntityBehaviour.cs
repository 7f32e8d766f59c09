using Corvane.Gui;
using Corvane.Gui.Story;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Something that stands in the world while a tale is told.</summary>
public sealed class TaleEntityBehaviour(TaleEntityData data) : EntityBehaviour
{
    /// <summary>Between its top and what stands over it.</summary>
    const float Gap = .2f;

    TaleTooltip? _tooltip;

    public TaleEntityData Data { get; } = data;

    public void ShowTooltip()
    {
        if (_tooltip.Alive() != null)
            return;
        _tooltip = ui.AddUI(new TaleTooltip(), (View.Alive()?.Bounds.Max.Y ?? 0) + Gap);
        _tooltip.Show(this).Forget();
    }

    public void CloseTooltip() => _tooltip.Alive()?.Close();

    /// <summary>What the running tale is about leads to it. What a later one will be about tells what it waits for.</summary>
    protected override async Task OnTap()
    {
        if (_tooltip.Alive() != null)
            await TaleScreen.Open();
        else if (Data.owner.GetRequirement() != null)
            await ScreenController.Screen<UnlockTalesScreen>().Show(Data.owner);
    }

    protected override Task OnSpawn()
    {
        Object.WorldPosition = ScenarioStep.ToWorld(Data.position);
        return ReplaceView(Data.view.guid);
    }
}
