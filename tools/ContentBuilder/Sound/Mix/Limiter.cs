namespace Pembra.Content;

/// <summary>Holds peaks below a ceiling by turning down shortly before them, too smoothly to be heard.</summary>
static class Limiter
{
    public static void Hold(Tape tape, double ceiling)
    {
        const int ahead = 220;
        if (tape.Peak() <= ceiling) return;

        int length = tape.Length;
        var wanted = new double[length];
        for (int i = 0; i < length; i++)
        {
            double peak = Math.Max(Math.Abs(tape.Left[i]), Math.Abs(tape.Right[i]));
            wanted[i] = peak > ceiling ? ceiling / peak : 1;
        }

        // The lowest gain wanted within reach, slowly let go, then averaged: it arrives in time for each peak.
        var low = new double[length];
        var window = new LinkedList<int>();
        for (int i = 0; i < length + ahead; i++)
        {
            if (i < length && wanted[i] < 1)
            {
                while (window.Last is { } last && wanted[last.Value] >= wanted[i]) window.RemoveLast();
                window.AddLast(i);
            }
            if (i < ahead) continue;
            while (window.First is { } first && first.Value < i - 2 * ahead) window.RemoveFirst();
            low[i - ahead] = window.First is { } lowest ? wanted[lowest.Value] : 1;
        }
        double held = 1, sum = 0;
        for (int i = 0; i < length; i++) low[i] = held = Math.Min(low[i], held + (1 - held) * 0.00025);
        for (int i = -ahead; i < length; i++)
        {
            sum += low[Math.Min(length - 1, i + ahead)];
            if (i > ahead) sum -= low[i - ahead - 1];
            if (i < 0) continue;
            double gain = sum / Math.Min(2 * ahead + 1, i + ahead + 1);
            tape.Left[i] = (float)(tape.Left[i] * gain);
            tape.Right[i] = (float)(tape.Right[i] * gain);
        }
    }
}
