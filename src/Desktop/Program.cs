Console.WriteLine("Tolvane");
