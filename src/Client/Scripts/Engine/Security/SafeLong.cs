/*
 * Stores a long as a sum with a random offset, next to that offset. Operators work on the plain
 * numbers from GetValue and build a new masked value, and equality and hash code ignore the
 * offsets.
 */
using System.Globalization;

namespace Pembra;

/// <summary>A long kept with a random offset, like <see cref="SafeInt"/>.</summary>
public struct SafeLong : IEquatable<SafeLong>, IEquatable<long>
{
    long offset, value;

    public SafeLong(long plain)
    {
        // The offset lies between -1000 and 999, and reading gives the plain number back for each
        // of them, zero included.
        offset = MaskOffset.Next();
        // A sum that wraps at the end of the long range is wrapped back by GetValue in unchecked
        // arithmetic.
        value = plain + offset;
    }

    public readonly long GetValue() => value - offset;

    public void Dispose() => offset = value = 0;

    public static implicit operator SafeLong(long plain) => new(plain);
    public static implicit operator long(SafeLong masked) => masked.GetValue();

    public static SafeLong operator +(SafeLong a, SafeLong b) => new(a.GetValue() + b.GetValue());
    public static SafeLong operator -(SafeLong a, SafeLong b) => new(a.GetValue() - b.GetValue());
    public static SafeLong operator *(SafeLong a, SafeLong b) => new(a.GetValue() * b.GetValue());
    public static SafeLong operator -(SafeLong a) => new(-a.GetValue());

    /// <summary>
    /// A zero divisor gives 0, so 7 / 0 is 0. For -1 the negation stands in, because long.MinValue
    /// / -1 throws in C# while its unchecked negation wraps to itself.
    /// </summary>
    public static SafeLong operator /(SafeLong a, SafeLong b) => b.GetValue() switch
    {
        0 => new(0),
        -1 => -a, // the smallest value would overflow
        var divisor => new(a.GetValue() / divisor),
    };

    public static bool operator ==(SafeLong a, SafeLong b) => a.GetValue() == b.GetValue();
    public static bool operator !=(SafeLong a, SafeLong b) => a.GetValue() != b.GetValue();
    public static bool operator ==(SafeLong a, long b) => a.GetValue() == b;
    public static bool operator !=(SafeLong a, long b) => a.GetValue() != b;
    public static bool operator ==(long a, SafeLong b) => a == b.GetValue();
    public static bool operator !=(long a, SafeLong b) => a != b.GetValue();

    public readonly bool Equals(SafeLong other) => this == other;
    public readonly bool Equals(long other) => this == other;
    /// <summary>
    /// A boxed int is not equal, although an int passed directly widens to long and is compared by
    /// value.
    /// </summary>
    public override readonly bool Equals(object? other) => other is SafeLong masked ? this == masked : other is long plain && this == plain;
    public override readonly int GetHashCode() => GetValue().GetHashCode();
    public override readonly string ToString() => GetValue().ToString(CultureInfo.InvariantCulture);
}
