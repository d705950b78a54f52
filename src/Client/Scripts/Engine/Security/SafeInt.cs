/*
 * Stores an int as the sum of the plain number and a random offset, next to that offset, and
 * subtracts the offset on reading. Arithmetic unmasks, calculates in int and masks the result with
 * a fresh offset. Equality, order, hash code and text go by the plain number, so values with
 * different offsets can be equal.
 */
using System.Globalization;

namespace Pembra;

/// <summary>An int that never lies in memory as it is, so that a memory scanner does not find it.</summary>
public struct SafeInt : IEquatable<SafeInt>, IEquatable<int>, IComparable<SafeInt>, IComparable<int>, IComparable
{
    int offset, value;

    public SafeInt(int plain)
    {
        // The offset must not be zero, or the sum would be the plain number. With offset -37, 100
        // is stored as 63 and read back as 63 + 37.
        offset = MaskOffset.NextNonZero();
        // Near the ends of the int range the sum wraps in C#'s default unchecked arithmetic, and
        // the subtraction in GetValue wraps it back.
        value = plain + offset;
    }

    public readonly int GetValue() => value - offset;

    /// <summary>
    /// Clearing both fields leaves a value that reads as 0.
    /// </summary>
    public void Dispose() => offset = value = 0;

    public static implicit operator SafeInt(int plain) => new(plain);
    public static implicit operator SafeInt(long plain) => new((int)plain);
    public static implicit operator int(SafeInt masked) => masked.GetValue();

    public static SafeInt operator +(SafeInt a, SafeInt b) => new(a.GetValue() + b.GetValue());
    public static SafeInt operator -(SafeInt a, SafeInt b) => new(a.GetValue() - b.GetValue());
    public static SafeInt operator *(SafeInt a, SafeInt b) => new(a.GetValue() * b.GetValue());
    public static SafeInt operator -(SafeInt a) => new(-a.GetValue());

    /// <summary>
    /// Dividing by zero gives 0 and does not throw. Other results are cut towards zero, so -7 / 2
    /// is -3.
    /// </summary>
    public static SafeInt operator /(SafeInt a, SafeInt b) => b.GetValue() switch
    {
        0 => new(0),
        -1 => -a, // the smallest value would overflow
        var divisor => new(a.GetValue() / divisor),
    };

    public static bool operator ==(SafeInt a, SafeInt b) => a.GetValue() == b.GetValue();
    public static bool operator !=(SafeInt a, SafeInt b) => a.GetValue() != b.GetValue();
    public static bool operator ==(SafeInt a, int b) => a.GetValue() == b;
    public static bool operator !=(SafeInt a, int b) => a.GetValue() != b;
    public static bool operator ==(int a, SafeInt b) => a == b.GetValue();
    public static bool operator !=(int a, SafeInt b) => a != b.GetValue();

    public readonly bool Equals(SafeInt other) => this == other;
    public readonly bool Equals(int other) => this == other;
    public override readonly bool Equals(object? other) => other is SafeInt masked ? this == masked : other is int plain && this == plain;
    public override readonly int GetHashCode() => GetValue().GetHashCode();
    public override readonly string ToString() => GetValue().ToString(CultureInfo.InvariantCulture);

    public readonly int CompareTo(int other) => GetValue().CompareTo(other);
    public readonly int CompareTo(SafeInt other) => CompareTo(other.GetValue());

    /// <summary>
    /// Null and other types, such as a boxed long, reach the last arm and throw.
    /// </summary>
    public readonly int CompareTo(object? other) => other switch
    {
        SafeInt masked => CompareTo(masked),
        int plain => CompareTo(plain),
        _ => throw new ArgumentException("cannot compare"),
    };
}
