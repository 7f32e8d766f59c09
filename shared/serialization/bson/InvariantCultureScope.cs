using System.Globalization;

namespace Corvane;

/// <summary>The BSON library writes and reads numbers in JSON as the thread's language does: -5 fails in Swedish.</summary>
readonly struct InvariantCultureScope : IDisposable
{
    readonly CultureInfo _previous = CultureInfo.CurrentCulture;

    public InvariantCultureScope() => CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;

    public void Dispose() => CultureInfo.CurrentCulture = _previous;
}
