using Corvane.Services;
using Corvane.World;

namespace Cheats.Widgets;

/// <summary>Makes the game throw an exception about once per second, to test how errors are reported.</summary>
public sealed class CrashlyticsCheats() : BaseCheatWidget(weight: 13)
{
    CrashlyticsTester? _tester;

    protected override void OnDraw(DebugGui gui)
    {
        if (!CheatButton(gui, $"CrashlyticsTester {(_tester.Alive() is { Enabled: true } ? "ON" : "OFF")}"))
            return;
        if (_tester.Alive() is { } tester)
            tester.Enabled = !tester.Enabled;
        else
            _tester = WorldController.Instance?.Object.GetOrAdd<CrashlyticsTester>();
    }
}
