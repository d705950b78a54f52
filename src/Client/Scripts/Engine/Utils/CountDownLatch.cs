namespace Pembra;

/// <summary>Waits for a number of things that end in any order.</summary>
public class CountDownLatch(int share)
{
    int count = share;

    public int CountDownLabel => count;

    public int CountDown() => --count;

    public bool Remains() => count > 0;

    public IEnumerator AWait()
    {
        while (Remains()) yield return null;
    }
}
