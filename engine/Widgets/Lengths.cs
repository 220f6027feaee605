namespace MorvellanEngine;

/// <summary>
/// Row lengths in a Fenwick tree, so that a row's offset and the row at an offset are found in
/// logarithmic time.
/// </summary>
sealed class Lengths
{
    float[] lengths = [];
    double[] sums = [];

    public int Count => lengths.Length;
    public double Total => Before(Count);

    public void Reset(int count, float length)
    {
        lengths = new float[count];
        Array.Fill(lengths, length);
        sums = new double[count + 1];
        for (int i = 1; i <= count; i++)
            sums[i] = (double)(i & -i) * length;
    }

    public float this[int row]
    {
        get => lengths[row];
        set
        {
            double more = value - lengths[row];
            lengths[row] = value;
            for (int i = row + 1; i <= Count; i += i & -i)
                sums[i] += more;
        }
    }

    /// <summary>Returns the total length of all rows before this one.</summary>
    public double Before(int row)
    {
        double sum = 0;
        for (int i = row; i > 0; i -= i & -i)
            sum += sums[i];
        return sum;
    }

    /// <summary>Returns the row at this distance from the start.</summary>
    public int At(double distance)
    {
        int row = 0;
        for (
            int step = (int)System.Numerics.BitOperations.RoundUpToPowerOf2((uint)Count + 1);
            step > 0;
            step >>= 1
        )
            if (row + step <= Count && sums[row + step] <= distance)
            {
                row += step;
                distance -= sums[row];
            }
        return Math.Clamp(row, 0, Math.Max(0, Count - 1));
    }
}
