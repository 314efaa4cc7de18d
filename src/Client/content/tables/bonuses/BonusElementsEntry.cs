using System.Globalization;

namespace Bonuses;

public partial class BonusElementsEntry : IReliableWeightable
{
    /// <summary>The probability in percent. An empty cell means 100.</summary>
    public int ProbabilitySafe => Probability == 0 ? 100 : Probability;

    public ReliableFloat WeightValue => new(Weight);

    /// <summary>The row that <see cref="Object"/> names. The element's type decides of which table.</summary>
    public ContentLink<T> GetLink<T>() where T : class =>
        int.TryParse(Object, NumberStyles.Integer, CultureInfo.InvariantCulture, out var id) ? id : 0;

    /// <summary>True only for level 0: elements have no range of levels, so none suits a roll for one particular level.</summary>
    public bool CheckLevel(int level) => level == 0;
}
