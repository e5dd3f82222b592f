namespace Lanelight.Studio.Pictures;

/// <summary>How much of a figure lies round a point, from 0 to 1: its outline, blurred in cells of several pixels.</summary>
sealed class SoftOutline
{
    /// <summary>Arms and hands are thin, and still count as whole.</summary>
    const float Fullness = 2.2f;

    readonly int cell, columns, rows;
    readonly float[] cells;

    public SoftOutline(Outline figure, int cell, int softness)
    {
        this.cell = cell;
        (columns, rows) = ((figure.Width + cell - 1) / cell, (figure.Height + cell - 1) / cell);
        var means = new float[columns * rows];
        for (var y = figure.Top; y < figure.Bottom; y++)
            for (var x = figure.Left; x < figure.Right; x++)
                means[y / cell * columns + x / cell] += figure.Pixels[y * figure.Width + x] >> 24;
        for (var i = 0; i < means.Length; i++)
            means[i] /= 255f * Math.Min(cell, figure.Width - i % columns * cell) * Math.Min(cell, figure.Height - i / columns * cell);

        for (var pass = 0; pass < 2; pass++)
        {
            means = Softened(means, columns, 1, rows, columns, softness);
            means = Softened(means, rows, columns, columns, 1, softness);
        }
        cells = Array.ConvertAll(means, mean => MathF.Min(1, mean * Fullness));
    }

    /// <summary>Between the middles of cells, their values blend.</summary>
    public float At(float x, float y)
    {
        var (across, down) = (x / cell - 0.5f, y / cell - 0.5f);
        var (column, row) = ((int)MathF.Floor(across), (int)MathF.Floor(down));
        var (right, below) = (across - column, down - row);
        return (Cell(column, row) * (1 - right) + Cell(column + 1, row) * right) * (1 - below)
            + (Cell(column, row + 1) * (1 - right) + Cell(column + 1, row + 1) * right) * below;
    }

    float Cell(int column, int row) => cells[Math.Clamp(row, 0, rows - 1) * columns + Math.Clamp(column, 0, columns - 1)];

    /// <summary>The mean of each value and its neighbours along one direction; beyond the ends, the last values go on.</summary>
    static float[] Softened(float[] values, int length, int step, int lines, int lineStep, int reach)
    {
        var soft = new float[values.Length];
        for (var line = 0; line < lines; line++)
        {
            float Value(int i) => values[line * lineStep + Math.Clamp(i, 0, length - 1) * step];
            var sum = 0f;
            for (var i = -reach; i <= reach; i++)
                sum += Value(i);
            for (var i = 0; i < length; i++)
            {
                soft[line * lineStep + i * step] = sum / (2 * reach + 1);
                sum += Value(i + reach + 1) - Value(i - reach);
            }
        }
        return soft;
    }
}
