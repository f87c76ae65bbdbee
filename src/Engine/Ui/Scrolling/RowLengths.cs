namespace Engine.Ui;

/// <summary>Where each row of a long list starts, when rows differ in length and only those that were seen are known.</summary>
internal sealed class RowLengths(int count, float usual)
{
    // A binary indexed tree of what each row has more than the usual.
    private readonly double[] _extras = new double[count + 1];

    public double StartOf(int row)
    {
        var start = row * (double)usual;

        for (; row > 0; row -= row & -row)
            start += _extras[row];

        return start;
    }

    /// <summary>The row that covers an offset, or the nearest.</summary>
    public int RowAt(double offset)
    {
        var (low, high) = (0, count - 1);

        while (low < high)
        {
            var middle = (low + high + 1) / 2;
            (low, high) = StartOf(middle) <= offset ? (middle, high) : (low, middle - 1);
        }

        return low;
    }

    /// <summary>Answers by how much the row has grown.</summary>
    public double Set(int row, float length)
    {
        var growth = length - (StartOf(row + 1) - StartOf(row));

        for (row++; row <= count; row += row & -row)
            _extras[row] += growth;

        return growth;
    }
}
