/*
 * Connects the promotion to its screen, passing MigrationPromo as the trigger that the screen
 * reports to analytics when it closes.
 */
using Corvane.Gui;
using Corvane.Gui.Events;

namespace Corvane.Events;

/// <summary>A promotion that advertises another game and sells nothing.</summary>
public sealed class FarrowindMigrationPromoBehavior(FarrowindMigrationPromoData data) : PromoBehaviour(data)
{
    protected override async Task<UIScreen?> ShowScreenInternal(bool autoshow) =>
        await ScreenController.Screen<FarrowindMigrationScreen>().Show(new FarrowindMigrationScreen.Data(FarrowindMigrationScreen.TriggerType.MigrationPromo));
}
