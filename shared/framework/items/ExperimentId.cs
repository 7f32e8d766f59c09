using System.ComponentModel;

namespace Corvane;

/// <summary>Names an A/B test group.</summary>
[TypeConverter(typeof(ExperimentConverter))]
public enum ExperimentId : ulong
{
    None = 0,
}
