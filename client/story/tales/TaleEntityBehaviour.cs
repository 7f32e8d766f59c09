using Corvane.Gui;
using Corvane.Gui.Story;
using Corvane.World;

namespace Corvane.Story;

/// <summary>An object that a tale has added to the world.</summary>
public sealed class TaleEntityBehaviour(TaleEntityData data) : EntityBehaviour
{
    /// <summary>The distance between the object and the tooltip above it, in world units.</summary>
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

    /// <summary>Opens the tale's screen if this object shows the tale's progress. If its tale is still locked, shows what is missing.</summary>
    protected override async Task OnTap()
    {
        if (_tooltip.Alive() != null)
            await TaleScreen.OpenByClick();
        else if (Data.owner.GetRequirement() != null)
            await ScreenController.Screen<UnlockTalesScreen>().Show(Data.owner);
    }

    protected override Task OnSpawn()
    {
        Object.WorldPosition = FieldSpace.ToWorldWithHeight(Data.position);
        return ReplaceView(Data.view.guid);
    }
}
