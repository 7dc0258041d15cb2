"""What people hold in their hands: weapons and everyday things."""
