/*
 * Compares arithmetic, writing and reading of Quillfen.BigInteger with System.Numerics.BigInteger
 * and double on the same numbers. Setup builds one digit string and derives from it the amounts
 * and prices that the benchmarks then read and never change, so their order does not matter.
 * Categories put like beside like, with the platform's big integer as the baseline. The last
 * category has no baseline, as its two operations have no counterpart here. Results are returned
 * so that the work cannot be optimised away.
 */
using System.Globalization;
using BenchmarkDotNet.Attributes;
using Exact = System.Numerics.BigInteger;

namespace Bandwagon.Bench;

/// <summary>The game's amounts beside the platform's big integer used plainly, and beside double, which loses digits.</summary>
public class AmountBench
{
    Quillfen.BigInteger amount, price;
    Exact exactAmount, exactPrice;
    double doubleAmount, doublePrice;
    string text = "";

    /// <summary>Digits of the larger amount: early, later and very late in the game.</summary>
    [Params(9, 30, 300)]
    public int Digits;

    [GlobalSetup]
    public void Setup()
    {
        // The digits run 1 to 9 and start again, so there is no leading zero: 9 gives "123456789",
        // 30 ends in "123".
        text = string.Concat(Enumerable.Range(0, Digits).Select(i => (char)('1' + i % 9)));
        amount = new(text);
        // Half the digits make the price: for 9 digits it is "1234". The amount is therefore the
        // larger one, and the Buy benchmarks go through comparison and subtraction.
        price = new(text[..(Digits / 2)]);
        exactAmount = Exact.Parse(text, CultureInfo.InvariantCulture);
        exactPrice = Exact.Parse(text[..(Digits / 2)], CultureInfo.InvariantCulture);
        doubleAmount = (double)exactAmount;
        doublePrice = (double)exactPrice;
    }

    [Benchmark, BenchmarkCategory("Buy")]
    public Quillfen.BigInteger BuyWithAmount() => amount >= price ? amount - price : amount;

    [Benchmark(Baseline = true), BenchmarkCategory("Buy")]
    public Exact BuyWithExact() => exactAmount >= exactPrice ? exactAmount - exactPrice : exactAmount;

    [Benchmark, BenchmarkCategory("Buy")]
    public double BuyWithDouble() => doubleAmount >= doublePrice ? doubleAmount - doublePrice : doubleAmount;

    /// <summary>
    /// Multiplication comes before division, because 2500 / 10000 alone would be 0 in whole
    /// numbers.
    /// </summary>
    [Benchmark, BenchmarkCategory("Raise by 25 %")]
    public Quillfen.BigInteger RaiseAmount() => amount + amount * 2500 / 10000;

    [Benchmark(Baseline = true), BenchmarkCategory("Raise by 25 %")]
    public Exact RaiseExact() => exactAmount + exactAmount * 2500 / 10000;

    [Benchmark, BenchmarkCategory("Raise by 25 %")]
    public double RaiseDouble() => doubleAmount + doubleAmount * 2500 / 10000;

    [Benchmark, BenchmarkCategory("Write")]
    public string WriteAmount() => amount.ToString();

    [Benchmark(Baseline = true), BenchmarkCategory("Write")]
    public string WriteExact() => exactAmount.ToString(CultureInfo.InvariantCulture);

    [Benchmark, BenchmarkCategory("Write")]
    public string WriteDouble() => doubleAmount.ToString(CultureInfo.InvariantCulture);

    [Benchmark, BenchmarkCategory("Read")]
    public Quillfen.BigInteger ReadAmount() => new(text);

    [Benchmark(Baseline = true), BenchmarkCategory("Read")]
    public Exact ReadExact() => Exact.Parse(text, CultureInfo.InvariantCulture);

    [Benchmark, BenchmarkCategory("Read")]
    public double ReadDouble() => double.Parse(text, CultureInfo.InvariantCulture);

    [Benchmark, BenchmarkCategory("Of the game alone")]
    public Quillfen.BigInteger MultiplyByFactor() => Quillfen.BigInteger.Multiply(amount, 1.07f);

    [Benchmark, BenchmarkCategory("Of the game alone")]
    public string Abbreviate() => Quillfen.BigIntegerUtil.AbbreviateStandardNotation(amount, 4, true);
}
