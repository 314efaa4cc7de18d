using System.Numerics;

namespace Quarn.ContentBuilder.Sounds;

/// <summary>Computes the frequency spectrum of a sound at one moment.</summary>
internal static class Spectrum
{
    /// <summary>Amplitudes from 0 Hz to half the sample rate, in even steps; a sine of full scale gives 1.</summary>
    /// <param name="length">The window's size in samples, around the middle; a power of 2.</param>
    public static float[] At(float[] samples, int middle, int length)
    {
        var values = new Complex[length];
        for (int i = 0, at = middle - length / 2; i < length; i++, at++)
        {
            if (at >= 0 && at < samples.Length)
                values[i] = samples[at] * (1 - Math.Cos(Math.Tau * i / length));
        }

        return [.. Transform(values).Take(length / 2).Select(value => (float)value.Magnitude * 2 / length)];
    }

    private static Complex[] Transform(Complex[] values)
    {
        var other = new Complex[values.Length];
        for (int half = values.Length / 2, stride = 1; half > 0; half /= 2, stride *= 2)
        {
            for (int i = 0; i < half; i++)
            {
                var turn = Complex.FromPolarCoordinates(1, -Math.PI * i / half);
                for (int j = 0; j < stride; j++)
                {
                    Complex early = values[j + stride * i], late = values[j + stride * (i + half)];
                    other[j + stride * 2 * i] = early + late;
                    other[j + stride * (2 * i + 1)] = (early - late) * turn;
                }
            }

            (values, other) = (other, values);
        }

        return values;
    }
}
